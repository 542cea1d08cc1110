/*
 * `src/collaboration/session/` has one `CollaborationSession` for each open shared project. It does what takes time, in its order: it reads, connects,
 * sends, hears the server and closes. What never waits has a place of its own, which needs neither clock nor promise:
 * - `edits/SharedEdits.ts`: the server's project with its revision, and the user's own steps on top;
 * - `ahead/AheadOfServer.ts`: what this device knows and the server may not;
 * - `SessionStanding.ts`: where the session stands, why, and what is kept for a copy; every way from there stands in `SessionStage.ts`.
 *
 * `device/` keeps the user's steps on the device before they go out, and what others do a little later, in a record that belongs to one window; what a
 * window left behind goes to one that is open, and stays in the list of shared projects also when the server no longer names it. `connection/` opens the
 * socket again and again, and `media/` sends each picture once, by its hash.
 *
 * Each operation has an id, and everybody who has a project remembers the last of them. So a server whose data came back from a backup gets back what it
 * lost from the first who knows it (`lostSince.ts`); the steps of that stand in `WayBack.ts`. Whoever knew more adds the rest, and whoever knew less has
 * nothing to add.
 *
 * What a page can't read may come from a newer one. Then it asks whether it is outdated, and gives way to the newer page before anything becomes a
 * conflict.
 *
 * With every answer of the server the editor gets a new record, also where nothing changed in it, so whatever takes long compares the project with
 * the one it began with by `sameJson`. Tests have a whole room with a server of its own (`testing/createTestRoom.ts`).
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
export {
  clearCollaborationCache,
  listCachedRooms,
  listUnsentRooms,
  moveCollaborationCache,
  readCachedRoom,
} from './device/collaborationCache';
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
