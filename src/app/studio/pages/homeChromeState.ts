import { defaultChromeState, type ScreenChromeState, translate } from '#platform';
import type { PageName, StudioState } from '../StudioState';

type Frame = ScreenChromeState['communityFrame'];

/** The places on the page that are kept free for the shell's own controls. */
export interface PageFrames {
  /** Only when the shell draws the community's sections and search. */
  community?: { sections: Frame; search: Frame };
  /** Only when the shell draws the account button. */
  account?: { button: Frame };
}

/** The pages as the host shell sees them, which draws their bars. */
export function homeChromeState(state: StudioState, { community, account }: PageFrames): ScreenChromeState {
  const { page, communityTab, communitySection, searchText } = state;
  return {
    ...defaultChromeState,
    screen: 'home',
    page,
    title: pageTitles[page](),
    communityTab,
    communityFrame: community?.sections ?? null,
    ...(community && { communitySection, communityQuery: searchText, communitySearchFrame: community.search }),
    ...(account && { accountFrame: state.account.user ? null : account.button }),
  };
}

const pageTitles: Record<PageName, () => string> = {
  home: () => 'Frestovane',
  design: () => translate('Дизайн'),
  feed: () => translate('Feed'),
  community: () => 'Community',
  settings: () => 'Settings',
};
