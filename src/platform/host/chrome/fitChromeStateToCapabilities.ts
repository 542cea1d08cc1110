import type { HostBridge } from '../HostShell';
import { hasDesignNavigation, hasFeedNavigation } from '../hostCapabilities';
import type { NativeChromeState } from './NativeChromeState';

/** The report as this shell understands it: older shells have no place for the design page, or know it as the feed. */
export function fitChromeStateToCapabilities(state: NativeChromeState, bridge: HostBridge): NativeChromeState {
  if (state.page !== 'feed' && state.page !== 'design') return state;
  const { communitySection, communityQuery, communitySearchFrame, accountFrame, ...rest } = state;
  return { ...rest, communityFrame: null, page: fittingPage(state.page, bridge) };
}

function fittingPage(page: 'feed' | 'design', bridge: HostBridge): NativeChromeState['page'] {
  if (hasDesignNavigation(bridge)) return page === 'design' ? 'design' : 'community';
  return hasFeedNavigation(bridge) ? 'feed' : 'community';
}
