import type { CommunityWork } from '#platform';
import type { CommunityTab, StudioState } from '../StudioState';

/** The works of a list: everybody's, those that the user saved, or the user's own. */
export function listedWorks({ works, savedWorks, account }: StudioState, list: CommunityTab): CommunityWork[] {
  if (list === 'saved') return savedWorks;
  return list === 'yours' ? works.filter(({ author }) => author.id === account.user?.id) : works;
}
