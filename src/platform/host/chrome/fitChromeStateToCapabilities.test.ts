/*
 * Fits one full home-screen report to shells of differing capabilities and checks the page name
 * and the fields that remain.
 */
import { expect, test } from 'vitest';
import { fitChromeStateToCapabilities } from './fitChromeStateToCapabilities';
import { defaultChromeState, type NativeChromeState } from './NativeChromeState';

const frame = { x: 0, y: 0, width: 44, height: 44 };
const state: NativeChromeState = {
  ...defaultChromeState,
  version: 1,
  scopeID: 'a',
  screen: 'home',
  page: 'design',
  title: 'Дизайн',
  communityFrame: frame,
  communitySection: 'works',
  communityQuery: '',
  communitySearchFrame: frame,
  accountFrame: frame,
};

// A capability counts here as the number 1, so `true` leads to "community". With both capabilities
// the design check comes first, which is why "feed" turns into "community" there.
test.each<[NativeChromeState['page'], object, NativeChromeState['page']]>([
  ['design', { designNavigation: 1, feedNavigation: 1 }, 'design'],
  ['design', { feedNavigation: 1 }, 'feed'],
  ['design', { designNavigation: true }, 'community'],
  ['feed', { feedNavigation: 1 }, 'feed'],
  ['feed', { designNavigation: 1, feedNavigation: 1 }, 'community'],
  ['feed', {}, 'community'],
])('a shell sees the page "%s" with %o as "%s"', (page, capabilities, shown) => {
  const bridge = { platform: 'ios', capabilities: { nativeChrome: 1, ...capabilities }, updateChrome() {} };
  const fitted = fitChromeStateToCapabilities({ ...state, page }, bridge);
  // The defaults bring `communityFrame: null`, so the frame set in `state` has to be gone, along
  // with the search, section and account fields.
  expect(fitted).toEqual({
    ...defaultChromeState,
    version: 1,
    scopeID: 'a',
    screen: 'home',
    title: 'Дизайн',
    page: shown,
  });
  const community = { ...state, page: 'community' } as const;
  // `toBe` asks for the very same object: other pages pass through uncopied.
  expect(fitChromeStateToCapabilities(community, bridge)).toBe(community);
});
