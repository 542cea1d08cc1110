import type { StoreApi } from 'zustand';
import { shallow } from 'zustand/shallow';

export type ReadableStore<State> = Pick<StoreApi<State>, 'getState' | 'getInitialState' | 'subscribe'>;

/** A store of what follows from others. Its record is another one only when one of its fields is. */
export function derivedStore<State extends object>(
  sources: readonly { subscribe(listener: () => void): () => void }[],
  read: () => State,
): ReadableStore<State> {
  let state = read();
  const initial = state;
  function getState(): State {
    const next = read();
    if (!shallow(next, state)) state = next;
    return state;
  }
  return {
    getState,
    getInitialState: () => initial,
    subscribe(listener) {
      let told = getState();
      const tell = () => {
        const before = told;
        told = getState();
        if (told !== before) listener(told, before);
      };
      const stops = sources.map((source) => source.subscribe(tell));
      return () => {
        for (const stop of stops) stop();
      };
    },
  };
}
