import { createContext, useContext, useMemo } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { identityOf } from './AccountContext';
import type { Studio } from './Studio';
import type { StudioState } from './StudioState';

const StudioContext = createContext<Studio | null>(null);

/** Gives the studio to all components below it. */
export const StudioProvider = StudioContext.Provider;

/**
 * The studio with its operations; with a selector, the slice of its state that the component shows.
 * The component is drawn again when the slice, or one of its fields, is another one.
 */
export function useStudio(): Studio;
export function useStudio<Slice>(selector: (state: StudioState) => Slice): Slice;
export function useStudio<Slice>(selector?: (state: StudioState) => Slice): Studio | Slice {
  const studio = useContext(StudioContext);
  if (!studio) throw new Error('This component stands outside the StudioProvider.');
  const slice = useStore(studio.store, useShallow(selector ?? nothing));
  return selector ? (slice as Slice) : studio;
}

/** A test that stays true for as long as the account lasts for which the component was drawn. */
export function useIsCurrent(): () => boolean {
  const studio = useStudio();
  const key = useStudio(({ account }) => `${identityOf(account)}:${account.user?.id}`);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key tells that the account is another one
  return useMemo(() => studio.account.watchAccount(), [studio, key]);
}

function nothing(): undefined {}
