import { isModalOpen } from '#platform';
import type { Editor } from '../Editor';
import { isTextEntryTarget } from '../isTextEntryTarget';
import { editorRoot } from './editorElements';

/** Whether a copy, cut or paste of the window is meant for the editor: not for a text field, a dialog or another part of the page. */
export function isEditorClipboardEvent({ state, document: { isGestureOpen }, view }: Editor, event: Event): boolean {
  const root = editorRoot();
  // Not the event's target: some browsers send it to where the text caret was last.
  const focused = document.activeElement;
  return (
    root !== null &&
    !event.defaultPrevented &&
    !state.closing &&
    !isGestureOpen() &&
    !view.isViewGestureOpen() &&
    !isModalOpen() &&
    !isTextEntryTarget(focused) &&
    (!focused || focused === document.body || root.contains(focused))
  );
}
