/** How the timeline offers the work on keys: "ae" has a strip of actions for the selected keys, "alight" a dock of property groups. */
export type KeyframeMode = 'ae' | 'alight';

/** The dock for phones, touch and narrow windows, the strip for everybody else. The app marks the page's root element with the native shell. */
export function defaultKeyframeMode(): KeyframeMode {
  if (typeof document === 'undefined') return 'ae';
  const shell = document.documentElement.dataset.nativeChrome;
  if (shell === 'ios' || shell === 'android') return 'alight';
  if (shell === 'macos' || shell === 'windows') return 'ae';
  return matchMedia('(pointer: coarse)').matches || window.innerWidth <= 699 ? 'alight' : 'ae';
}
