import type { CommunityWork, WorksPart } from '#cloud';
import type { Server } from '../StudioServices';
import type { CommunityTab, StudioState } from '../StudioState';

/** The works of a tab, as far as they are loaded. */
export function listedWorks(state: StudioState, tab: CommunityTab): CommunityWork[] {
  return state[listNames[tab]];
}

/** What becomes of the state with these works in the tab, and where its next part begins. */
export function withListed(
  { nextWorks }: StudioState,
  tab: CommunityTab,
  works: CommunityWork[],
  nextCursor: string | null = null,
): Partial<StudioState> {
  return { [listNames[tab]]: works, nextWorks: { ...nextWorks, [tab]: nextCursor } };
}

/** Asks for a part of what the tab shows: the first one without a cursor. Guests have nothing of their own. */
export async function loadPart(
  server: Server,
  tab: CommunityTab,
  { searchText, account: { user } }: Pick<StudioState, 'searchText' | 'account'>,
  cursor: string | null,
  giveUp: AbortSignal,
): Promise<WorksPart> {
  if (tab === 'templates') return server.searchCommunity(searchText, cursor, giveUp);
  if (!user) return { works: [] };
  return tab === 'saved'
    ? server.listSavedWorks(cursor, giveUp)
    : server.listOwnWorks(user.id, searchText, cursor, giveUp);
}

const listNames = { templates: 'works', saved: 'savedWorks', yours: 'ownWorks' } as const;
