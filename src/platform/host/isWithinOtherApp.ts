import { isNativeShell } from './HostShell';
import { isOnHomeScreen } from './isOnHomeScreen';

/** Whether a messenger or the like shows the page itself. Such browsers save no files, and what guests make is nowhere else. */
export function isWithinOtherApp(): boolean {
  const { userAgent = '' } = globalThis.navigator ?? {};
  return webViews.test(userAgent) && !isNativeShell() && !isOnHomeScreen();
}

/**
 * Apps that name themselves, all others of Android but the browsers that are made of its web view, and those of iPhones, which leave out Safari's name.
 */
const webViews = /Telegram|Instagram|FBA[NV]|\bLine\/|; wv\)(?!.* (OPR|PHX)\/)|\((iPhone|iPad)(?!.*Safari\/)/;
