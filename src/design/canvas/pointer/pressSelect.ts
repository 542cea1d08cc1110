import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';
import { leaveStop } from '../drags/startGradient';
import { startMarquee } from '../drags/startMarquee';
import { startMove } from '../drags/startMove';
import { addsToSelection, layerAt, reachesDeep, selectedAround, tinyLayerAt } from '../hits/selectionHits';
import { gripAt } from './gripAt';

/** A press with the arrow: on a handle, on a layer, or beside all of them. */
export function pressSelect(editor: Editor, pointer: CanvasPointer): CanvasDrag | null {
  const grip = gripAt(editor, pointer);
  if (grip) return grip.start();
  leaveStop(editor);

  const isAdding = addsToSelection(editor, pointer);
  const isDeep = reachesDeep(pointer);
  const { selectedIds } = editor.state;
  const hit = tinyLayerAt(editor, pointer) ?? layerAt(editor, pointer, isDeep);
  // Whoever leaves a container by the press goes on with what was selected there.
  if (isAdding && editor.state.selectedIds !== selectedIds) editor.select([...selectedIds]);
  if (!hit) return editor.state.enteredContainerId ? null : startMarquee(editor, pointer);
  const node = (isAdding && !isDeep && selectedAround(editor, hit)) || hit;
  const wasSelected = editor.state.selectedIds.has(node.id);
  const isRelated = !isAdding && isInSelection(editor, node, pointer);
  // A selected layer is let go of only when the press doesn't become a drag, which Shift keeps straight.
  if (isAdding && !wasSelected) editor.select([node.id], true);
  else if (!wasSelected && !isRelated) editor.select([node.id]);

  const { graph, state } = editor;
  const isMovable = (id: string) => !graph.closest(id, ({ locked }) => locked);
  if (!isAdding && ![...state.selectedIds].some(isMovable)) return null;
  const inside = isRelated && !wasSelected ? selectedOnClick(editor, node) : null;
  return startMove(editor, pointer, () => {
    if (isAdding && wasSelected) editor.select([node.id], true);
    else if (inside) editor.select([inside]);
  });
}

/**
 * Whether the layer lies in another selected one, or around one that is under the pointer: a drag moves that. Whoever has entered a container
 * means what lies in it.
 */
function isInSelection({ graph, state }: Editor, node: DesignNode, { x, y }: CanvasPointer): boolean {
  return [...state.selectedIds].some(
    (id) =>
      id !== node.id &&
      id !== state.enteredContainerId &&
      (graph.isDescendant(node.id, id) || (graph.isDescendant(id, node.id) && graph.isPointInNode(id, x, y))),
  );
}

/** A press without a drag goes one level deeper, but not into groups. */
function selectedOnClick({ graph, state }: Editor, node: DesignNode): string | null {
  const around = node.parentId ? graph.closest(node.parentId, ({ id }) => state.selectedIds.has(id)) : undefined;
  return around && around.type !== 'GROUP' && around.type !== 'BOOLEAN_OPERATION' ? node.id : null;
}
