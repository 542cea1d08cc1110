import { type DesignNode, getEditability } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { outermostNodes } from '../structure/containers';
import { canvasBoundsOf, moveOnCanvas } from './placePasted';

/** The selected layers whose place others can take; fails where none of them gives it away. */
export function replaceableLayers(context: EditorContext): DesignNode[] {
  const { graph, state } = context;
  const nodes = graph
    .getNodes(state.selectedIds)
    .filter(({ id, locked, parentId }) => !locked && getEditability(graph, id).editable && isFree(parentId));
  if (state.selectedIds.size && !nodes.length)
    throw new Error('Здесь ничего нельзя заменить: эти слои закреплены или следуют за компонентом.');
  return outermostNodes(graph, nodes);

  function isFree(parentId: string | null): boolean {
    return parentId !== null && isOutsideLockedPart(context, parentId);
  }
}

/** Puts new layers where the old ones are, which go. */
export function replaceLayers(context: EditorContext, ids: readonly string[], old: readonly DesignNode[]): void {
  const { graph } = context;
  const [place, box] = [old.map(({ id }) => id), ids].map((each) => canvasBoundsOf(context, each));
  moveOnCanvas(context, ids, { x: place.x - box.x, y: place.y - box.y });
  const parent = graph.parentOf(old[0]);
  const index = parent?.childIds.indexOf(old[0].id) ?? 0;
  for (const [k, id] of ids.entries())
    if (parent && graph.getNode(id)?.parentId === parent.id) graph.insertChildAt(id, parent.id, index + k);
  for (const { id } of old) graph.deleteNode(id);
}
