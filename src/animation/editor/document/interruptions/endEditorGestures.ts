import { fire } from '#platform';
import type { Editor } from '../../Editor';
import { noOpenEdits } from '../../OpenEdits';

/** Ends every open edit, by default with what it changed put back, and tells the panels to drop theirs. */
export function endEditorGestures(editor: Editor, restore = true): void {
  if (restore) revertOpenEdits(editor);
  else forgetOpenEdits(editor);
  fire(editor.services.events, 'brindlarc-editor-gesture-cancel', { projectId: editor.state.project.id });
}

/** Puts back what the open edits changed, without a word to the panels that don't hold one. */
export function revertOpenEdits(editor: Editor): void {
  editor.keys.endKeyDrag();
  editor.canvas.cancelCanvasGesture();
  editor.view.endViewGesture();
  revertPanelEdits(editor);
}

export function revertPanelEdits({ graph, values }: Editor): void {
  graph.cancelGraphEdit();
  values.revertFillPreview();
  values.revertValuePad();
}

function forgetOpenEdits(editor: Editor): void {
  Object.assign(editor.openEdits, noOpenEdits);
  editor.store.setState({ snapGuides: null });
  fire(editor.services.events, 'brindlarc-graph-cancel');
  fire(editor.services.events, 'brindlarc-fill-cancel');
}
