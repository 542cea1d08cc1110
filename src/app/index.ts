/*
 * `src/app/studio/` holds what the pages know and do: one plain object made by `createStudio(services)`. `Studio.ts` is its door, with the
 * operations by duty; `StudioState.ts` is all that can be shown. Components read a slice with `useStudio((state) => …)` and call operations.
 * `remembered` stands in for React's `memo`, so that such components hear of a new language. Whatever lies outside comes as a service, and the
 * rooms that the pages open come as loaders from `src/main.tsx`, so everything runs in Node too, with `testing/createTestStudio.ts`.
 *
 * Whoever has to sign in, as a guest or because their session ended, comes back to what they were at, and the studio goes on with what they asked
 * for: `account/signInPlace.ts` notes both. Only the user publishes. What a guest made stays apart until the user takes it into the account
 * (`library/createGuestWork.ts`).
 *
 * Three rules keep accounts and edits apart. An operation notes the account when it starts and checks it after each wait. What the editor shows
 * changes only through `replaceOpenWork`, which first saves every edit; only `createDeviceCopy` takes over what another window or device saved, under
 * the edits that it overtook or beside a copy with them, and only once the user has let go of what they drag or type (`untilLetGo`, as in designs).
 * The uploads of one project follow one another in one queue.
 *
 * The browser's Back and Forward go through what `followHistory` (`pages/`) notes of every screen: a page, or what is open there. The list of
 * designs has an address of its own. A reload opens what was open, in its place in the history (`onceReopenable`). What lies over a screen and
 * closes with Back on phones answers `frestovane-step-back`; dialogs do so by themselves.
 *
 * The screens stand in `src/app/pages/`. Looks under the pointer stand in `@media (hover: hover)`, because a finger would leave them behind. What
 * comes from another room stands in `Loaded` or `RoomPart`.
 */

import './texts';

export { watchStoredChanges as watchLocalProjects } from '#platform';
export { guestScope } from './device/LocalProjectRecord';
export { giveUpConflict, hasLocalProjects, inheritProject, saveEditedProject } from './device/localProjects';
export { compareProjects, takeProject } from './device/mergeRemoteProjects';
export { damagedProjects, listProjectSummaries } from './device/projectSummaries';
export { keepUnsavedProject } from './device/unsavedProjects';
export { browserServices } from './studio/browserServices';
export { createStudio } from './studio/createStudio';
export type { RoomLoaders } from './studio/otherRooms';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { accountScope, type LocalProjectRecord } from './device/LocalProjectRecord';
export {
  acknowledgeLocalProject,
  deleteLocalProject,
  listLocalProjectDocuments,
  listLocalProjects,
  readLocalProject,
  saveLocalProject,
  storeRemoteProject,
  updateLocalProject,
} from './device/localProjects';
export { mergeRemoteProjects } from './device/mergeRemoteProjects';
export {
  deleteAccount,
  loadSessionUser,
  signInWithEmail,
  signInWithProvider,
  signInWithTelegram,
  signOut,
} from './signIn/signIn';
