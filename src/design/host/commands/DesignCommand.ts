import type { Editor } from '#design/editor';
import { type DesignNode, isPlacedByComponent } from '#design/scene';
import type { DesignShell } from '../shell/createDesignShell';

/** Something that can be done in the design editor. The palette, the menu at the pointer and the keys all read it here. */
export interface DesignCommand {
  readonly id: string;
  readonly label: string;
  readonly category: string;
  /** The first one is shown. */
  readonly keys?: readonly string[];
  readonly keywords: string;
  isUsable?(editor: Editor): boolean;
  /** Why it can't be used, where people couldn't tell. The menu and the palette show it, and a key tells it. */
  obstacle?(editor: Editor): string | undefined;
  run(editor: Editor, shell: DesignShell): unknown;
}

export function hasSelection({ state }: Editor): boolean {
  return state.selectedIds.size > 0;
}

/** Whether a copy can lie beside each selected layer, or comes with the layer around it. */
export function canDuplicate({ graph, state: { selectedIds } }: Editor): boolean {
  const comesAlong = ({ parentId }: DesignNode) =>
    graph.closest(parentId ?? '', ({ id }) => selectedIds.has(id)) !== undefined;
  const nodes = graph.getNodes(selectedIds);
  return nodes.length > 0 && nodes.every((node) => comesAlong(node) || !isPlacedByComponent(graph, node));
}

/** Whether the selected layers lie in the same one, and something can be made of them or around them there. */
export function areNeighbours({ graph, state, acceptsChildren }: Editor): boolean {
  const parents = new Set(graph.getNodes(state.selectedIds).map((node) => graph.parentOf(node)));
  const [parent] = parents;
  return parents.size === 1 && parent !== undefined && parent.type !== 'COMPONENT_SET' && acceptsChildren(parent.id);
}

export function areSeveralNeighbours(editor: Editor): boolean {
  return editor.state.selectedIds.size > 1 && areNeighbours(editor);
}

/** The selected layers that can lie elsewhere: those of an instance lie where its component says. */
export function movable({ graph, state }: Editor): DesignNode[] {
  return graph.getNodes(state.selectedIds).filter((node) => !node.locked && !isPlacedByComponent(graph, node));
}

export const canMove = (editor: Editor) => movable(editor).length > 0;

/** For what adds layers beside the selected ones, or gives these another place. */
export function placeObstacle({ graph, state }: Editor): string | undefined {
  const isFixed = graph.getNodes(state.selectedIds).some((node) => isPlacedByComponent(graph, node));
  return isFixed ? 'слой экземпляра' : undefined;
}

/** For what changes or deletes the selected layers themselves. */
export function layerObstacle(editor: Editor): string | undefined {
  return placeObstacle(editor) ?? (hasSelection(editor) && !canMove(editor) ? 'слой заблокирован' : undefined);
}

export function movableIds(editor: Editor): string[] {
  return movable(editor).map(({ id }) => id);
}
