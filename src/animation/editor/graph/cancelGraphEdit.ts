import type { Editor } from '../Editor';
import { fireEditorEvent } from '../fireEditorEvent';

/** Ends the open edit in a graph with the composition and the time as they were before it. */
export function cancelGraphEdit(editor: Editor): void {
  const edit = editor.openEdits.graph;
  if (!edit) return;
  editor.openEdits.graph = null;
  if (edit.compositionId === editor.state.compositionId) {
    editor.document.showView(edit.view);
    editor.store.setState({ time: edit.time });
  }
  fireEditorEvent(editor, 'brindlarc-graph-cancel');
}
