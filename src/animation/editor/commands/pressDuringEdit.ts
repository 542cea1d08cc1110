import { keyName } from '#basics';
import { hasCommandModifier } from '#platform';
import type { Editor } from '../Editor';

/** While something is in the user's hand, keys only cancel, undo and redo. Tells whether that is so. */
export function pressDuringEdit(editor: Editor, event: KeyboardEvent): boolean {
  const { openEdits, view, canvas, graph } = editor;
  const isEscape = keyName(event) === 'escape';
  if (openEdits.canvas || view.isViewGestureOpen()) {
    if (isEscape) {
      canvas.cancelCanvasGesture();
      view.endViewGesture();
    } else undoOrRedo(editor, event);
  } else if (openEdits.graph) {
    if (isEscape) graph.cancelGraphEdit();
    else undoOrRedo(editor, event);
  } else if (openEdits.fill) return pressDuringFill(editor, event);
  else if (!openEdits.keys && !openEdits.pad) return false;
  else if (isEscape) editor.document.endEditorGestures();
  event.preventDefault();
  return true;
}

/** Everything else is the gradient editor's, whose fields and handles have keys of their own. */
function pressDuringFill(editor: Editor, event: KeyboardEvent): true {
  const isShortcut = hasCommandModifier(event) && ['s', 'd', 'g'].includes(keyName(event));
  if (keyName(event) === 'escape') editor.document.revertPanelEdits();
  else if (!undoOrRedo(editor, event) && !isShortcut && isInGradientEditor(document.activeElement)) return true;
  event.preventDefault();
  return true;
}

function undoOrRedo(editor: Editor, event: KeyboardEvent): boolean {
  const command = editor.commands.forKey(event);
  if (command?.id !== 'undo' && command?.id !== 'redo') return false;
  command.run(editor);
  return true;
}

function isInGradientEditor(element: Element | null): boolean {
  return element?.closest('[data-edits="fill"]') != null;
}
