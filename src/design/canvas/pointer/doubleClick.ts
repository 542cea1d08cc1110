import type { Editor } from '#design/editor';
import { CONTAINER_NODE_TYPES } from '#design/scene';
import type { CanvasPointer } from '../drags/CanvasDrag';
import { editTextAt } from '../drags/startTextSelection';

/** Goes into a container, and begins to type in texts. `selectedBefore` is what was selected before the first click. */
export function doubleClick(editor: Editor, { x, y }: CanvasPointer, selectedBefore: ReadonlySet<string>): void {
  const { graph, state } = editor;
  if (state.editingTextId) return;
  const [selectedId, ...others] = state.selectedIds;
  const selected = others.length ? undefined : graph.getNode(selectedId ?? '');
  if (selected && CONTAINER_NODE_TYPES.has(selected.type) && !selected.locked) {
    const inside = graph.hitTestSelectable(x, y, selected.id, []);
    if (!inside && !graph.isPointInNode(selected.id, x, y)) return;
    editor.enterContainer(selected.id);
    if (inside?.type === 'TEXT') editTextAt(editor, inside.id, { x, y });
    else if (inside) editor.select([inside.id]);
    else editor.clearSelection();
    return;
  }
  const hit = editor.hitTestAtPoint(x, y, true);
  if (!hit || hit.type === 'VECTOR') return;
  const isKnown = hit.parentId === state.currentPageId || hit === selected || selectedBefore.has(hit.id);
  if (hit.type === 'TEXT' && isKnown) editTextAt(editor, hit.id, { x, y });
  else editor.select([hit.id]);
}
