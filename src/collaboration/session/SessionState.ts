import type { AnimationProject } from '#animation/document';
import type { CollaborationChange } from '#collaboration/document';
import type { CollaborationParticipant, CollaborationRoom } from './CollaborationRoom';
import type { CollaborationHistoryEntry, QueuedOperation } from './edits/SharedEdits';
import type { SharedMediaProgress } from './media/SharedMedia';

export type CollaborationStatus = 'connecting' | 'reconnecting' | 'offline' | 'syncing' | 'synced' | 'conflict';

/** What following ends with when the user does something: for good, or until it is resumed. */
export type FollowPolicy = 'stop' | 'pause';

/** What screens may know of a session: a new record after each change. */
export interface CollaborationSnapshot {
  readonly room: CollaborationRoom;
  /** With the user's own edits, also those that the server doesn't have yet. */
  readonly project: AnimationProject;
  readonly status: CollaborationStatus;
  /** The last failure, or "". */
  readonly error: string;
  /** The server answers, but has no room for the edits now. They wait on the device and are sent again. */
  readonly isWithoutRoom: boolean;
  /** In a conflict: somebody else changed the very same thing. */
  readonly isOverlap: boolean;
  readonly participants: readonly CollaborationParticipant[];
  /** Steps that the server hasn't confirmed. */
  readonly pending: number;
  /** Whether the device keeps all of them. */
  readonly localQueued: boolean;
  /** The device is writing, and hasn't failed yet. */
  readonly isWriting: boolean;
  /** The server answers, but lets this user in no more. */
  readonly isLockedOut: boolean;
  readonly canUndo: boolean;
  readonly canRedo: boolean;
  /** The id of the user whose view is followed. */
  readonly following: string | null;
  readonly followPolicy: FollowPolicy;
  readonly followPaused: boolean;
  /** The project with the edits that didn't fit, to be saved as a copy. */
  readonly recovery?: AnimationProject;
  readonly mediaProgress?: SharedMediaProgress;
}

/** What the device keeps of a session, so that nothing gets lost with the page. */
export interface CollaborationCacheEntry {
  readonly room: CollaborationRoom;
  readonly pending: readonly QueuedOperation[];
  readonly draft: readonly CollaborationChange[];
  readonly project: AnimationProject;
  /** Why the edits don't fit, if they don't. */
  readonly conflict?: string;
  readonly isOverlap?: boolean;
  readonly undo?: readonly CollaborationHistoryEntry[];
  readonly redo?: readonly CollaborationHistoryEntry[];
}
