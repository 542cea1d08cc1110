import { fire } from '#platform';
import { beginSessionAction } from '../../collaboration/beginSessionAction';
import type { Editor } from '../../Editor';
import { noOpenEdits, type OpenEdits } from '../../OpenEdits';
import { leaveField } from './leaveField';

/** What ends the edits that are still in the user's hand. */
export function createInterruptions(editor: Editor) {
  const { openEdits, services } = editor;

  function forgetOpenEdits(): void {
    Object.assign(openEdits, noOpenEdits);
    editor.store.setState({ snapGuides: null });
    fire(services.events, 'brindlarc-graph-cancel');
    fire(services.events, 'brindlarc-fill-cancel');
  }

  /** Puts back what the open graph edit, fill preview and value pad changed, and leaves drags alone. */
  function revertPanelEdits(): void {
    editor.graph.cancelGraphEdit();
    editor.values.revertFillPreview();
    editor.values.revertValuePad();
  }

  /** Puts back what the open edits changed, without a word to the panels that don't hold one. */
  function revertOpenEdits(): void {
    editor.keys.endKeyDrag();
    editor.canvas.cancelCanvasGesture();
    editor.view.endViewGesture();
    revertPanelEdits();
  }

  /** Ends every open edit, by default with what it changed put back, and tells the panels to drop theirs. */
  function endEditorGestures(restore = true): void {
    if (restore) revertOpenEdits();
    else forgetOpenEdits();
    fire(services.events, 'brindlarc-editor-gesture-cancel', { projectId: editor.state.project.id });
  }

  return {
    isGestureOpen: () => Object.values(openEdits).some((edit) => edit !== null),
    revertPanelEdits,
    revertOpenEdits,
    endEditorGestures,

    /**
     * For every pointer that goes down on the editor, before any panel sees it: closes edits that belong to other panels.
     * The element in which an edit is made says so with `data-edits`: "canvas", "graph", "fill" or "pad", and "nothing" where none ever is.
     */
    handleEditorPointerDown({ target }: PointerEvent): void {
      const isIn = (place: string) => (target as Element | null)?.closest(`[data-edits="${place}"]`);
      leaveField(target as Element | null);
      if (openEdits.keys) endEditorGestures();
      beginSessionAction(editor, target);
      for (const [kind, close] of endings) if (openEdits[kind] && !isIn(kind)) close(editor);
    },
  };
}

const endings: readonly (readonly [keyof OpenEdits, (editor: Editor) => void])[] = [
  ['canvas', ({ canvas }) => canvas.cancelCanvasGesture()],
  ['graph', ({ graph }) => graph.cancelGraphEdit()],
  ['fill', ({ values }) => values.revertFillPreview()],
  ['pad', ({ values }) => values.revertValuePad()],
];
