import type { KeyframeMode } from '#animation/timeline';

/** The dock for phones, touch and narrow windows, the strip for everybody else. The app marks the page's root element with the native shell. */
export function defaultKeyframeMode(): KeyframeMode {
  if (typeof document === 'undefined') return 'ae';
  const shell = document.documentElement.dataset.nativeChrome;
  if (shell === 'ios' || shell === 'android') return 'alight';
  if (shell === 'macos' || shell === 'windows') return 'ae';
  return matchMedia('(pointer: coarse)').matches || window.innerWidth <= 699 ? 'alight' : 'ae';
}
