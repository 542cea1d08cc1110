import type { AnimationProject } from '#animation/document';
import type { SharedPlace } from '#animation/editor/ui';

export const roomRoles = ['owner', 'editor', 'viewer'] as const;

export type RoomRole = (typeof roomRoles)[number];

/** What everybody may know of a user. The id "deleted" stands for an account that is gone. */
export interface PublicUser {
  readonly id: string;
  readonly displayName?: string | null;
  readonly username: string | null;
  readonly avatarUrl: string | null;
}

/** Who may do what in a shared project. It changes apart from the project. */
export interface RoomMembership {
  /** The role of the user who asked. */
  readonly role: RoomRole;
  /** Its owner may look at it and delete it; nobody else gets in. Rooms that a device kept earlier may not say it. */
  readonly archived: boolean | undefined;
  readonly members: readonly { readonly user: PublicUser; readonly role: RoomRole }[];
}

/** A shared project as the server sends it. */
export interface CollaborationRoom extends RoomMembership {
  readonly id: string;
  /** Rises by one with every operation. */
  readonly revision: number;
  /** The operation that made this revision; none for the first. */
  readonly operationId?: string;
  /** Those before it, the oldest first, as far back as anybody remembers them. */
  readonly earlierOperationIds?: readonly string[];
  readonly project: AnimationProject;
  readonly updatedAt: string;
}

/** A shared project that this device can open without the server. */
export interface CollaborationRoomSummary {
  readonly id: string;
  readonly title: string;
  readonly role: RoomRole;
  readonly revision: number;
  readonly updatedAt: string;
  /** When the device wrote it, in milliseconds. */
  readonly cachedAt: number;
}

/** What one participant has before their eyes. */
export interface PresenceState extends SharedPlace {
  /** The user whose view this one follows. */
  readonly followingUserId?: string | null;
}

/** One open window of somebody in the shared project. */
export interface CollaborationParticipant {
  readonly connectionId: string;
  readonly user: PublicUser;
  readonly color: string;
  readonly state: PresenceState;
}
