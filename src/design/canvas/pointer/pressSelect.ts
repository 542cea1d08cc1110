import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';
import { gradientHandleAt, startGradient } from '../drags/startGradient';
import { startGroupResize } from '../drags/startGroupResize';
import { startGroupRotation } from '../drags/startGroupRotation';
import { guideAt, startGuide } from '../drags/startGuide';
import { startMarquee } from '../drags/startMarquee';
import { startMove } from '../drags/startMove';
import { startResize } from '../drags/startResize';
import { startRotation } from '../drags/startRotation';
import { shapeHandleAt, startShapeHandle } from '../drags/startShapeHandle';
import { groupHandleAt, handleAt, layerAt, reachesDeep, tinyLayerAt } from '../hits/selectionHits';

/** A press with the arrow: on a handle, on a layer, or beside all of them. */
export function pressSelect(editor: Editor, pointer: CanvasPointer): CanvasDrag | null {
  const gradient = gradientHandleAt(editor, pointer);
  if (gradient) return startGradient(editor, gradient);
  const shape = shapeHandleAt(editor, pointer);
  if (shape?.handle) return startShapeHandle(editor, { ...shape, handle: shape.handle }, pointer);
  const group = groupHandleAt(editor, pointer);
  if (group?.handle) return startGroupResize(editor, group, group.handle, pointer);
  if (group) return startGroupRotation(editor, group, pointer);
  const hit = editor.state.gradientEdit ? null : handleAt(editor, pointer);
  if (hit?.handle.kind === 'resize') return startResize(editor, hit.node, hit.handle.handle, pointer);
  if (hit) return startRotation(editor, hit.node, pointer);
  // The sides of a layer that lies on a guide can be pulled all the same.
  const guide = guideAt(editor, pointer);
  if (guide) return startGuide(editor, guide.axis, pointer, guide);

  const node = tinyLayerAt(editor, pointer) ?? layerAt(editor, pointer, reachesDeep(pointer));
  if (!node) return editor.state.enteredContainerId ? null : startMarquee(editor, pointer);
  const wasSelected = editor.state.selectedIds.has(node.id);
  const isRelated = !pointer.shift && isInSelection(editor, node, pointer);
  if (pointer.shift) editor.select([node.id], true);
  else if (!wasSelected && !isRelated) editor.select([node.id]);

  const { graph, state } = editor;
  const isMovable = ({ id }: { id: string }) => !graph.closest(id, ({ locked }) => locked);
  if (![...state.selectedIds].some((id) => isMovable({ id }))) return null;
  return startMove(editor, pointer, isRelated && !wasSelected ? selectedOnClick(editor, node) : null);
}

/** Whether the layer lies in another selected one, or around one that is under the pointer: a drag moves that. */
function isInSelection({ graph, state }: Editor, node: DesignNode, { x, y }: CanvasPointer): boolean {
  return [...state.selectedIds].some(
    (id) =>
      id !== node.id &&
      (graph.isDescendant(node.id, id) || (graph.isDescendant(id, node.id) && graph.isPointInNode(id, x, y))),
  );
}

/** A press without a drag goes one level deeper, but not into groups. */
function selectedOnClick({ graph, state }: Editor, node: DesignNode): string | null {
  const around = node.parentId ? graph.closest(node.parentId, ({ id }) => state.selectedIds.has(id)) : undefined;
  return around && around.type !== 'GROUP' && around.type !== 'BOOLEAN_OPERATION' ? node.id : null;
}
