import './texts';

export type {
  CollaborationParticipant,
  CollaborationRoom,
  CollaborationRoomSummary,
  PresenceState,
  PublicUser,
  RoomRole,
} from './CollaborationRoom';
export { CollaborationSession } from './CollaborationSession';
export { clearCollaborationCache, listCachedRooms, listUnsentRooms, readCachedRoom } from './device/collaborationCache';
export { isRetryableError } from './isRetryableError';
export { downloadSharedMedia } from './media/downloadSharedMedia';
export type { SharedMediaOptions, SharedMediaProgress } from './media/SharedMedia';
export { clearSharedMediaScope } from './media/SharedMediaCache';
export { uploadSharedMedia } from './media/uploadSharedMedia';
export type { CollaborationSnapshot, CollaborationStatus, FollowPolicy } from './SessionState';
export { type CollaborationSessionDependencies, pageOrigin } from './sessionServices';
export { shareProject } from './shareProject';
