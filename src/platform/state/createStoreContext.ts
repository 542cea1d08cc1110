import { createContext, type Provider, useContext } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { ReadableStore } from './derivedStore';

/**
 * Makes the provider of an object with a store, and the hook that reads it in all components below.
 * With a selector the hook gives the slice of the state that the component shows, which is drawn again when the slice, or one of its
 * fields, is another one.
 */
export function createStoreContext<Owner extends { readonly store: ReadableStore<State> }, State>(): [
  Provider<Owner | null>,
  StoreHook<Owner, State>,
] {
  const Context = createContext<Owner | null>(null);

  // biome-ignore lint/correctness/noComponentHookFactories: each context is made once, while its module loads
  function useOwner<Slice>(selector?: (state: State) => Slice): Owner | Slice {
    const owner = useContext(Context);
    if (!owner) throw new Error('This component stands outside its provider.');
    const slice = useStore(owner.store, useShallow(selector ?? nothing));
    return selector ? (slice as Slice) : owner;
  }

  return [Context.Provider, useOwner as StoreHook<Owner, State>];
}

interface StoreHook<Owner, State> {
  (): Owner;
  <Slice>(selector: (state: State) => Slice): Slice;
}

function nothing(): undefined {}
