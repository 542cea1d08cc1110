import { fire } from '#platform';
import type { Editor } from '../Editor';

/** Ends the open edit in a graph with the composition and the time as they were before it. */
export function cancelGraphEdit(editor: Editor): void {
  const edit = editor.openEdits.graph;
  if (!edit) return;
  editor.openEdits.graph = null;
  if (edit.compositionId === editor.state.compositionId) {
    editor.document.showView(edit.view);
    editor.store.setState({ time: edit.time });
  }
  fire(editor.services.events, 'brindlarc-graph-cancel');
}
