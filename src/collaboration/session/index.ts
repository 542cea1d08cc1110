/*
 * Only the orders of layers, effects and compositions are merged (`mergeOrder.ts`), so that two people can add some at the same moment. Parts of a
 * project that stayed the same are the very same objects afterwards, and all that is remembered about them still holds.
 */

import './texts';

export type {
  CollaborationParticipant,
  CollaborationRoom,
  PresenceState,
  PublicUser,
  RoomMembership,
  RoomRole,
} from './CollaborationRoom';
export { CollaborationSession } from './CollaborationSession';
export { clearCollaborationCache, listCachedRooms, listUnsentRooms, readCachedRoom } from './device/collaborationCache';
export { isRetryableError } from './isRetryableError';
export { downloadSharedMedia } from './media/downloadSharedMedia';
export type { SharedMediaOptions } from './media/SharedMedia';
export { clearSharedMediaScope } from './media/SharedMediaCache';
export { uploadSharedMedia } from './media/uploadSharedMedia';
export type { CollaborationSnapshot, CollaborationStatus, FollowPolicy } from './SessionState';
export { pageOrigin } from './sessionServices';
export { shareProject } from './shareProject';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export type { CollaborationRoomSummary } from './CollaborationRoom';
export type { SharedMediaProgress } from './media/SharedMedia';
export type { CollaborationSessionDependencies } from './sessionServices';
