/** `Events` names the arguments of each event. */
export type EventHandlers<Events extends EventMap<Events>> = {
  [Name in keyof Events]?: readonly ((...args: Events[Name]) => void)[];
};

export type EventMap<Events> = Record<keyof Events, readonly unknown[]>;

/** Tells handlers at once, in the order in which they subscribed. */
export interface TinyEmitter<Events extends EventMap<Events>> {
  /** Each list is replaced and never changed in place, so whoever subscribes while an event goes round hears of the next one. */
  events: EventHandlers<Events>;
  /** Answers with a function that takes back every subscription of this handler. */
  on<Name extends keyof Events>(name: Name, handler: (...args: Events[Name]) => void): () => void;
  emit<Name extends keyof Events>(name: Name, ...args: Events[Name]): void;
}

export function createTinyEmitter<Events extends EventMap<Events>>(): TinyEmitter<Events> {
  const emitter: TinyEmitter<Events> = {
    events: {},
    on(name, handler) {
      emitter.events[name] = [...(emitter.events[name] ?? []), handler];
      return () => {
        emitter.events[name] = emitter.events[name]?.filter((each) => each !== handler) ?? [];
      };
    },
    emit(name, ...args) {
      for (const handler of emitter.events[name] ?? []) handler(...args);
    },
  };
  return emitter;
}
