import { createTextEditing, type TextEditing } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

/** The typing of texts on the canvas, as the editor's text engine needs it. */
export function createEditorText(context: EditorContext): TextEditing {
  const { store, undo, requestRender, requestRepaint, runLayoutForNode } = context;
  return createTextEditing({
    get graph() {
      return context.graph;
    },
    get state() {
      return context.state;
    },
    get texts() {
      return context.renderer?.texts ?? null;
    },
    undo,
    setEditingTextId: (editingTextId) => store.setState({ editingTextId }),
    runLayoutForNode,
    requestRender,
    requestRepaint,
    textSelectionChanged(): void {
      store.setState(({ textSelectionVersion }) => ({ textSelectionVersion: textSelectionVersion + 1 }));
      requestRepaint();
    },
  });
}
