/*
 * Defines the messages that the panel's controls send and derives the types of their handlers from
 * them. Each type name is a part and a deed joined by a dot, and ActionsOn relies on that:
 * ActionsOn<'comment'> picks add, reply, resolve and jump, but nothing of "discussion". A new
 * member of the union therefore becomes a required handler in PanelActions and in the group of its
 * prefix.
 */
import type { VariantScope } from '#collaboration/document';
import type { FollowPolicy } from '#collaboration/session';
import type { CommentAnchor, GuestRole } from './CollaborationRecords';

/** Everything that the panel's controls can ask for. */
export type CollaborationPanelAction =
  | { type: 'invite.create'; role: GuestRole }
  | { type: 'invite.revoke'; id: string }
  | { type: 'member.role'; userId: string; role: GuestRole }
  | { type: 'member.remove'; userId: string }
  | { type: 'follow.start'; userId: string }
  | { type: 'follow.stop' }
  | { type: 'follow.policy'; policy: FollowPolicy }
  | { type: 'view.jump'; userId: string }
  | { type: 'view.layer'; userId: string }
  | { type: 'comment.add'; text: string; anchor: CommentAnchor }
  | { type: 'comment.reply'; id: string; text: string }
  | { type: 'comment.resolve'; id: string; resolved: boolean }
  | { type: 'comment.jump'; id: string }
  | { type: 'discussion.report'; kind: DiscussionKind; id: string; reason: ReportReason }
  | { type: 'discussion.delete'; kind: DiscussionKind; id: string }
  | { type: 'discussion.block'; userId: string; blocked: boolean }
  | { type: 'history.load'; before?: number; author?: string }
  | { type: 'checkpoint.create'; name: string }
  | { type: 'checkpoint.preview'; id: string }
  | { type: 'checkpoint.restore'; id: string }
  | { type: 'checkpoint.delete'; id: string }
  | { type: 'variant.create'; name: string; scope: VariantScope }
  | { type: 'variant.preview'; id: string }
  | { type: 'variant.apply'; id: string }
  | { type: 'variant.edit'; id: string }
  | { type: 'variant.delete'; id: string }
  | { type: 'project.localCopy' }
  | { type: 'project.duplicate' }
  | { type: 'project.leave' }
  | { type: 'project.archive' }
  | { type: 'project.delete' }
  | { type: 'session.retry' };

/**
 * Goes with the id in reports and deletions, to tell whether it names a comment or a reply.
 * Blocking needs none, since it concerns a user.
 */
export type DiscussionKind = 'comment' | 'reply';

export type ReportReason = 'unsafe' | 'spam' | 'rights' | 'other';

/** What each action does. */
export type PanelActions = {
  /**
   * Extract narrows the argument to the one member with that type, so the handler of
   * 'checkpoint.create' sees name without checking the type itself.
   */
  readonly [Type in CollaborationPanelAction['type']]: (
    action: Extract<CollaborationPanelAction, { type: Type }>,
  ) => unknown;
};

/** The actions of one part of the panel. */
export type ActionsOn<Part extends string> = Pick<
  PanelActions,
  Extract<CollaborationPanelAction['type'], `${Part}.${string}`>
>;
