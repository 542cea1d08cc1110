import type { Editor } from '#design/editor';
import { CONTAINER_NODE_TYPES, getEditability } from '#design/scene';
import type { CanvasPointer } from '../drags/CanvasDrag';
import { editTextAt } from '../drags/startTextSelection';
import type { OpenField } from '../fields/CanvasField';
import { layoutValueField } from '../fields/layoutValueField';
import { nameField } from '../fields/nameField';
import { labelAt } from '../hits/selectionHits';

interface DoubleClickOptions {
  /** What was selected before the first click. */
  readonly selectedBefore: ReadonlySet<string>;
  readonly openField: OpenField;
}

/** Goes into a container, and begins to type: in texts, in names on the canvas, in the gaps and paddings of an auto layout. */
export function doubleClick(
  editor: Editor,
  pointer: CanvasPointer,
  { selectedBefore, openField }: DoubleClickOptions,
): void {
  const { x, y } = pointer;
  const { graph, state } = editor;
  if (state.editingTextId) return;
  const labelled = labelAt(editor, pointer);
  if (labelled) {
    editor.select([labelled.id]);
    if (!labelled.locked && getEditability(graph, labelled.id).editable) openField(nameField(editor, labelled));
    return;
  }
  // What the first click selected is on the way to something inside.
  const isSettled = [...state.selectedIds].every((id) => selectedBefore.has(id));
  const value = isSettled ? layoutValueField(editor, pointer) : null;
  if (value) {
    openField(value);
    return;
  }
  const [selectedId, ...others] = state.selectedIds;
  const selected = others.length ? undefined : graph.getNode(selectedId ?? '');
  if (selected && CONTAINER_NODE_TYPES.has(selected.type) && !selected.locked) {
    const inside = graph.hitTestSelectable(x, y, selected.id, []);
    if (!inside && !graph.isPointInNode(selected.id, x, y)) return;
    editor.enterContainer(selected.id);
    if (inside?.type === 'TEXT') editTextAt(editor, inside.id, { x, y });
    else if (inside) editor.select([inside.id]);
    return;
  }
  const hit = editor.hitTestAtPoint(x, y, true);
  if (!hit || hit.type === 'VECTOR') return;
  const isKnown = hit.parentId === state.currentPageId || hit === selected || selectedBefore.has(hit.id);
  if (hit.type === 'TEXT' && isKnown) editTextAt(editor, hit.id, { x, y });
  else editor.select([hit.id]);
}
