import { CommittedGraphEventError } from './CommittedGraphEventError';
import type { NodeEvents } from './NodeEvents';
import { createTinyEmitter, type EventHandlers, type TinyEmitter } from './TinyEmitter';

/** Tells what happened to a document's nodes; inside `batch` only once everything has happened. */
export class GraphEventEmitter {
  readonly delegate: TinyEmitter<NodeEvents> = createTinyEmitter();
  /** The innermost last. */
  readonly buffers: (() => void)[][] = [];

  get events(): EventHandlers<NodeEvents> {
    return this.delegate.events;
  }

  set events(events: EventHandlers<NodeEvents>) {
    this.delegate.events = events;
  }

  on<Name extends keyof NodeEvents>(name: Name, handler: (...args: NodeEvents[Name]) => void): () => void {
    return this.delegate.on(name, handler);
  }

  emit<Name extends keyof NodeEvents>(name: Name, ...args: NodeEvents[Name]): void {
    const buffer = this.buffers.at(-1);
    if (buffer) buffer.push(() => this.delegate.emit(name, ...args));
    else this.delegate.emit(name, ...args);
  }

  /** When `run` throws, what it would have told is forgotten, and the caller takes back the changes. */
  batch<Result>(run: () => Result): Result {
    const deliveries: (() => void)[] = [];
    this.buffers.push(deliveries);
    let result: Result;
    try {
      result = run();
    } finally {
      this.buffers.pop();
    }
    const outer = this.buffers.at(-1);
    if (outer) for (const deliver of deliveries) outer.push(deliver);
    else deliverAll(deliveries);
    return result;
  }
}

function deliverAll(deliveries: readonly (() => void)[]): void {
  const errors: unknown[] = [];
  for (const deliver of deliveries) {
    try {
      deliver();
    } catch (error) {
      errors.push(error);
    }
  }
  if (errors.length) throw new CommittedGraphEventError(errors);
}
