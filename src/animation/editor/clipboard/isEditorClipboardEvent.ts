import { isModalOpen } from '#platform';
import type { Editor } from '../Editor';
import { isTextEntryTarget } from '../isTextEntryTarget';
import { editorRoot } from './editorElements';

/** Whether a copy, cut or paste of the window is meant for the editor: not for a text field, a dialog or another part of the page. */
export function isEditorClipboardEvent({ state, document: { isGestureOpen }, view }: Editor, event: Event): boolean {
  const root = editorRoot();
  const { target } = event;
  return (
    root !== null &&
    !event.defaultPrevented &&
    !state.closing &&
    !isGestureOpen() &&
    !view.isViewGestureOpen() &&
    !isModalOpen() &&
    !isTextEntryTarget(target) &&
    !isTextEntryTarget(document.activeElement) &&
    (!(target instanceof Node) || isWholePage(target) || root.contains(target))
  );
}

function isWholePage(node: Node): boolean {
  return node === document || node === document.body || node === document.documentElement;
}
