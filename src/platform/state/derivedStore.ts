import type { StoreApi } from 'zustand';

export type ReadableStore<State> = Pick<StoreApi<State>, 'getState' | 'getInitialState' | 'subscribe'>;

/**
 * A store of what follows from others. Its record is another one only when one of its fields is.
 * However many listen, each change of a source is read once.
 */
export function derivedStore<State extends object>(
  sources: readonly { subscribe(listener: () => void): () => void }[],
  read: () => State,
): ReadableStore<State> {
  let state = read();
  const initial = state;
  const listeners = new Set<(state: State, before: State) => void>();
  let told = state;
  let stops: (() => void)[] = [];

  function getState(): State {
    const next = read();
    if (!haveSameFields(next, state)) state = next;
    return state;
  }

  function tell() {
    const before = told;
    const now = getState();
    told = now;
    if (now !== before) for (const listener of listeners) listener(now, before);
  }

  return {
    getState,
    getInitialState: () => initial,
    subscribe(listener) {
      if (!listeners.size) {
        told = getState();
        stops = sources.map((source) => source.subscribe(tell));
      }
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
        if (listeners.size) return;
        for (const stop of stops) stop();
        stops = [];
      };
    },
  };
}

/** Asked by every line of a timeline while it opens, so it makes no lists of the fields. */
function haveSameFields<State extends object>(one: State, other: State): boolean {
  let count = 0;
  for (const field in one) {
    if (!Object.is(one[field], other[field])) return false;
    count++;
  }
  for (const _ in other) count--;
  return count === 0;
}
