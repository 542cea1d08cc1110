import type { AnimationProject } from '#animation/document';
import type { CollaborationSession, CollaborationSnapshot } from '#collaboration/session';

/** What the editor asks of the session of a shared project. The host opens and closes it. */
export interface EditorSession
  extends Pick<
    CollaborationSession,
    | 'userId'
    | 'onProject'
    | 'onFollow'
    | 'subscribe'
    | 'endAction'
    | 'undo'
    | 'redo'
    | 'manualInteraction'
    | 'updatePresence'
  > {
  start(): void;
  getSnapshot(): SessionSnapshot;
  /**
   * Takes the difference of two projects into the open action and returns the shared project with it. Throws when it is refused.
   * The first label that comes names the action.
   */
  edit(before: AnimationProject, after: AnimationProject, label: string): AnimationProject;
  beginAction(): void;
}

export interface SessionSnapshot
  extends Pick<CollaborationSnapshot, 'project' | 'status' | 'canUndo' | 'canRedo' | 'following' | 'followPaused'> {
  readonly room: Pick<CollaborationSnapshot['room'], 'id' | 'role'>;
}
