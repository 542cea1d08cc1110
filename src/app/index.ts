import './texts';

export { watchStoredChanges as watchLocalProjects } from '#platform';
export { guestScope } from './device/LocalProjectRecord';
export { hasLocalProjects, saveEditedProject } from './device/localProjects';
export { compareProjects, takeProject } from './device/mergeRemoteProjects';
export { listProjectSummaries } from './device/projectSummaries';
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
