/** A moment that somebody who measures the editor wants to see. */
export interface TraceEvent {
  readonly name: string;
  /** Milliseconds. */
  readonly timestamp: number;
  readonly detail: TraceDetail;
}

export type TraceDetail = Readonly<Record<string, unknown>>;

/** Costs nothing as long as nobody listens: it stands where every drawn frame and every turn of the wheel pass. */
export function traceMark(name: string, detail: TraceDetail = {}): void {
  if (!listeners.size) return;
  const event = { name, timestamp: globalThis.performance?.now() ?? 0, detail };
  globalThis.performance?.mark?.(`quirefield:${name}`, { detail });
  for (const listener of listeners) listener(event);
}

/** Answers with what ends the listening. */
export function listenToTraces(listener: (event: TraceEvent) => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

const listeners = new Set<(event: TraceEvent) => void>();
