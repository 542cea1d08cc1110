import type { CollaborationComment } from '#collaboration/screens/ui';
import type { CollaborationParticipant } from '#collaboration/session';

/** What the editor shows of the others in a shared project. */
export interface SharedWork {
  readonly roomId: string;
  /** Every open window on the project, this one included. */
  readonly participants: readonly CollaborationParticipant[];
  readonly comments: readonly CollaborationComment[];
  /** The comment that was chosen on the timeline. */
  readonly selectedCommentId: string | null;
}
