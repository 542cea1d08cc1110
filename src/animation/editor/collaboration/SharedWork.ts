import type { Participant, SharedComment } from './EditorSession';

/** What the editor shows of the others in a shared project. */
export interface SharedWork {
  readonly roomId: string;
  /** Every open window on the project, this one included. */
  readonly participants: readonly Participant[];
  readonly comments: readonly SharedComment[];
  /** The comment that was chosen on the timeline. */
  readonly selectedCommentId: string | null;
}
