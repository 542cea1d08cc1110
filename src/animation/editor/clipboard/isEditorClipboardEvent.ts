import { isPastedText, isTextEntryTarget } from '#platform';
import type { Editor } from '../Editor';
import { editorRoot } from './editorElements';

/** Whether a copy, cut or paste of the window is meant for the editor: not for a text field, a dialog or another part of the page. */
export function isEditorClipboardEvent(editor: Editor, event: ClipboardEvent): boolean {
  const { state, screen, view } = editor;
  const root = editorRoot(editor);
  // Not the event's target: some browsers send it to where the text caret was last.
  const focused = document.activeElement;
  const { type, clipboardData } = event;
  const isForField =
    type === 'paste' && clipboardData ? isPastedText(focused, clipboardData) : isTextEntryTarget(focused);
  return (
    root !== null &&
    !event.defaultPrevented &&
    !state.closing &&
    !editor.document.isGestureOpen() &&
    !view.isViewGestureOpen() &&
    !screen.isCovered() &&
    !isForField &&
    (!focused || focused === document.body || root.contains(focused))
  );
}
