import type { Layer } from '#animation/document';
import type { VariantScope } from '#collaboration/document';
import type { PublicUser, RoomRole } from '#collaboration/session';

// What the server keeps beside a shared project. Times are ISO dates, ticks are millionths of a frame.

export interface CollaborationInvite {
  readonly id: string;
  readonly role: GuestRole;
  readonly expiresAt: string;
  readonly revoked: boolean;
  /** Only known where the invitation was made: the server keeps no more than the token's hash. */
  readonly url?: string;
}

export type GuestRole = Exclude<RoomRole, 'owner'>;

/** The moment, and perhaps the layer and key, that a comment is about. */
export interface CommentAnchor {
  /** None is the main composition. */
  readonly compositionId?: string | null;
  readonly timeTick: number;
  readonly endTick?: number;
  readonly layerId?: string;
  readonly keyframeId?: string;
}

export interface CollaborationReply {
  readonly id: string;
  readonly author: PublicUser;
  readonly createdAt: string;
  readonly text: string;
  readonly removed: boolean;
  /** This user has hidden the author. */
  readonly blocked: boolean;
}

export interface CollaborationComment extends CollaborationReply {
  readonly anchor: CommentAnchor;
  readonly resolved: boolean;
  readonly replies: readonly CollaborationReply[];
}

export interface CollaborationHistoryRecord {
  readonly id: string;
  readonly author: PublicUser;
  readonly createdAt: string;
  readonly revision: number;
  readonly label: string;
  /** The operation that it took back. */
  readonly undoOf?: string;
  readonly undone?: boolean;
}

export interface CollaborationCheckpoint {
  readonly id: string;
  readonly name: string;
  readonly author: PublicUser;
  readonly createdAt: string;
  readonly revision: number;
  /** The server has kept it before the project was replaced, and named it in the language of all texts. Earlier ones don't. */
  readonly isAutomatic?: 0 | 1;
}

export interface CollaborationVariant {
  readonly id: string;
  readonly name: string;
  readonly author: PublicUser;
  readonly createdAt: string;
  readonly scope: VariantScope;
}

export interface OpenedVariant extends CollaborationVariant {
  readonly savedLayer: Layer;
  readonly version: number;
}
