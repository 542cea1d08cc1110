export type { CommunityWork, FeedWork } from './CommunityWork';
export {
  deleteCloudProject,
  findHeldInCloud,
  findMissingProjects,
  getCloudProject,
  listCloudProjects,
  type MissingProjects,
  uploadCloudProject,
} from './cloudProjects';
export { countInstall, countView } from './communityCounters';
export {
  acceptCommunityTerms,
  type BlockedAuthor,
  blockAuthor,
  type ContentReport,
  deleteCommunityWork,
  forkCommunityWork,
  getCommunityWork,
  listBlockedAuthors,
  listOwnWorks,
  listSavedWorks,
  loadFeed,
  publishCommunityWork,
  publishedTexts,
  reportContent,
  searchCommunity,
  toggleSavedWork,
  unblockAuthor,
  type WorksPart,
} from './communityRequests';
export { createPublicationList, type PublicationTab } from './createPublicationList';
export { type CreatorAnalytics, getCreator, getCreatorAnalytics, getProfile, updateProfile } from './creatorRequests';
export { changesFeed, feedRevision } from './feedRevision';
export { markSaved } from './markSaved';
export {
  deletePackage,
  getPackage,
  getPublishedPlugin,
  listPackages,
  type PackagePublication,
  publishPackage,
  togglePackageSaved,
} from './packageRequests';
export type { ServerProject } from './ServerProject';
export {
  listOwnSharedProjects,
  listSharedProjects,
  type OwnSharedProject,
  type SharedProjectInfo,
} from './sharedProjects';

// Agreed names that nothing in the studio takes from here: others may rely on them.

export { projectQuery } from './cloudProjects';
export { counterBody, counterPath } from './communityCounters';
