import type { Editor } from '../Editor';

/** Whether the shared project takes no edits: from a viewer never, in a conflict from nobody. */
export function isSessionClosed({ services: { session } }: Editor): boolean {
  if (!session) return false;
  const { room, status } = session.getSnapshot();
  return room.role === 'viewer' || status === 'conflict';
}

/** Shows the project as the session has it, in place of edits that it will never take. */
export function takeSessionProject(editor: Editor): void {
  const { session } = editor.services;
  if (!session) return;
  editor.document.takeShared(session.getSnapshot().project);
  endSessionAction(editor);
}

/** Makes all edits since the action began one undo step, which goes to the others. */
export function endSessionAction({ services: { session }, screen }: Editor): void {
  try {
    session?.endAction();
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
