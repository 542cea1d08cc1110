import { useMemo } from 'react';
import { createStoreContext } from '#platform/ui';
import { identityOf } from './AccountContext';
import type { Studio } from './Studio';
import type { StudioState } from './StudioState';

/** The studio with its operations, or with a selector what a component shows of its state. */
export const [StudioProvider, useStudio] = createStoreContext<Studio, StudioState>();

/** A test that stays true for as long as the account lasts for which the component was drawn. */
export function useIsCurrent(): () => boolean {
  const studio = useStudio();
  const key = useStudio(({ account }) => `${identityOf(account)}:${account.user?.id}`);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key tells that the account is another one
  return useMemo(() => studio.account.watchAccount(), [studio, key]);
}
