import type { Editor } from '../Editor';
import { isSessionClosed } from './sessionState';

/**
 * The user begins to do something at `target`: from here on all edits are one undo step, until he lets go.
 * Whoever only writes a comment, or closes the panel, still follows the others.
 */
export function beginSessionAction(editor: Editor, target: EventTarget | null): void {
  const { session } = editor.services;
  if (!session || (target as Partial<Element> | null)?.closest?.('[data-edits="nothing"]')) return;
  session.manualInteraction();
  if (isSessionClosed(editor)) return;
  try {
    session.beginAction();
  } catch (failure) {
    editor.screen.notifyFailure(failure);
  }
}
