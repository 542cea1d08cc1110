import type { CommunityWork } from '#cloud';
import type { OwnList, StudioState } from '../StudioState';

/** The works that the user saved or published, as far as they are loaded. */
export function listedWorks({ savedWorks, ownWorks }: StudioState, list: OwnList): CommunityWork[] {
  return list === 'saved' ? savedWorks : ownWorks;
}
