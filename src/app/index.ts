import './texts';

export { watchStoredChanges as watchLocalProjects } from '#platform';
export { accountScope, guestScope, type LocalProjectRecord } from './device/LocalProjectRecord';
export {
  acknowledgeLocalProject,
  deleteLocalProject,
  hasLocalProjects,
  listLocalProjectDocuments,
  listLocalProjects,
  readLocalProject,
  saveEditedProject,
  saveLocalProject,
  storeRemoteProject,
  updateLocalProject,
} from './device/localProjects';
export { mergeRemoteProjects } from './device/mergeRemoteProjects';
export { keepUnsavedProject } from './device/unsavedProjects';
export {
  deleteAccount,
  loadSessionUser,
  signInWithEmail,
  signInWithProvider,
  signInWithTelegram,
  signOut,
} from './signIn/signIn';
export { browserServices } from './studio/browserServices';
export { createStudio } from './studio/createStudio';
export type { RoomLoaders } from './studio/otherRooms';
