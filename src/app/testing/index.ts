export { createTestStorage } from '../cloud/testing/createTestStorage';
export { fetchWithCookies } from '../cloud/testing/fetchWithCookies';
export {
  createTestHostShell,
  silence,
  type TestHostReply,
  type TestHostShell,
} from '../host/testing/createTestHostShell';
export { serverReplies } from '../host/testing/serverReplies';
export { createTestClock, type TestClock } from '../studio/testing/createTestClock';
export { createTestStudio } from '../studio/testing/createTestStudio';
