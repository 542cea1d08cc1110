import type { Editor } from '../Editor';
import { isSessionClosed } from './sessionState';

/** The user begins to do something: from here on all edits are one undo step, until he lets go. */
export function beginSessionAction(editor: Editor): void {
  const { session } = editor.services;
  if (!session) return;
  session.manualInteraction();
  if (isSessionClosed(editor)) return;
  try {
    session.beginAction();
  } catch (failure) {
    editor.screen.notifyFailure(failure);
  }
}
