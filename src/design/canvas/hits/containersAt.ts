import type { Editor } from '#design/editor';
import { type DesignNode, findSafeInsertParent, isRowOrColumn, type Point, type Size } from '#design/scene';

/** The container that a new layer of the type at the point comes into. */
export function creationParentAt(editor: Editor, { x, y }: Point, type: DesignNode['type']): string {
  const { graph, state } = editor;
  const hit = graph.hitTestDropTarget(x, y, new Set(), state.currentPageId);
  const holder = hit && graph.closest(hit.id, (node) => node.type === 'CANVAS' || canHold(node, type));
  return acceptingContainer(editor, holder)?.id ?? state.currentPageId;
}

/** The innermost container that holds all the points, for a line that was drawn by hand. */
export function containerForPoints(editor: Editor, points: readonly Point[]): string {
  const { graph, state } = editor;
  const [first] = points;
  let container = first && graph.getNode(creationParentAt(editor, first, 'VECTOR'));
  while (container && container.type !== 'CANVAS') {
    const { id } = container;
    if (points.every(({ x, y }) => graph.isPointInNode(id, x, y))) return id;
    const parent = graph.parentOf(container);
    const holder = parent && graph.closest(parent.id, (node) => node.type === 'CANVAS' || canHold(node, 'VECTOR'));
    container = acceptingContainer(editor, holder) ?? undefined;
  }
  return state.currentPageId;
}

/** The container that takes the moving layers at the point; null for the page. `homeIds` are the containers that they come from. */
export function dropTargetForMove(
  editor: Editor,
  { x, y }: Point,
  movingIds: ReadonlySet<string>,
  homeIds: ReadonlySet<string>,
): DesignNode | null {
  const { graph, state } = editor;
  const nodes = graph.getNodes(movingIds);
  const areComponents = nodes.length > 0 && nodes.every(({ type }) => type === 'COMPONENT');
  const componentSetIds = areComponents ? homeIds : undefined;
  const hit = graph.hitTestDropTarget(x, y, movingIds, state.currentPageId, { componentSetIds });
  if (hit && hit.type !== 'SECTION' && nodes.some(({ type }) => type === 'SECTION')) return null;
  // Over a neighbour in their row, layers go beside it, unless it could hold them.
  const neighbour = hit && graph.closest(hit.id, (node) => isInRow(graph.parentOf(node), homeIds));
  const isTooSmall = neighbour && nodes.some((node) => !isLarger(neighbour, node));
  const container = acceptingContainer(editor, isTooSmall ? graph.parentOf(neighbour) : hit);
  const target = container && graph.getNode(findSafeInsertParent(graph, container.id, movingIds));
  return target && target.type !== 'CANVAS' ? target : null;
}

function isInRow(parent: DesignNode | undefined, homeIds: ReadonlySet<string>): boolean {
  return parent !== undefined && homeIds.has(parent.id) && isRowOrColumn(parent);
}

/** In both directions. */
function isLarger(one: Size, other: Size): boolean {
  return one.width > other.width && one.height > other.height;
}

function acceptingContainer(editor: Editor, node: DesignNode | null | undefined): DesignNode | null {
  const accepting = node && editor.getNode(editor.acceptingParent(node.id));
  return accepting && accepting.type !== 'CANVAS' && editor.acceptsChildren(accepting.id) ? accepting : null;
}

function canHold({ type: container }: DesignNode, type: DesignNode['type']): boolean {
  if (container === 'GROUP' || container === 'BOOLEAN_OPERATION' || container === 'COMPONENT_SET') return false;
  return type !== 'SECTION' || container === 'SECTION';
}
