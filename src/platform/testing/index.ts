export { createTestStorage } from '../cloud/testing/createTestStorage';
export { fetchWithCookies } from '../cloud/testing/fetchWithCookies';
export {
  createTestHostShell,
  silence,
  type TestHostShell,
  type TestHostShellOptions,
} from '../host/testing/createTestHostShell';
export { serverReplies } from '../host/testing/serverReplies';
export { type Chance, createChance } from './Chance';
export { createSmallStorage } from './createSmallStorage';
export { createTestClock } from './createTestClock';
export { createTestHistory } from './createTestHistory';
export { leftWorkCases } from './leftWorkCases';
export { markAsUpright } from './markAsUpright';
export { notedPlace, notePlace, photoStart } from './notePlace';
export { openOnMac } from './openOnMac';
export { pngStart } from './pngStart';
export { tremblingHands } from './tremblingHands';
export { unlessRefused } from './unlessRefused';
export { showControls, shownByControls, usedControls } from './usedControls';
