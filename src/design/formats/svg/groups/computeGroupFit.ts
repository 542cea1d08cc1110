import { Matrix2D } from '#basics';
import {
  boundsInNodeSpace,
  type DesignNode,
  GROUP_NODE_TYPES,
  getLocalMatrix,
  getSlotEditContext,
  getSlotPropertyId,
  type Rect,
  type SceneGraph,
} from '#design/scene';

/** What fitting groups changed, to take it back and do it again. */
export interface GroupFitRecord {
  /** By node id; so is `after`. */
  readonly before: ReadonlyMap<string, Rect>;
  readonly after: ReadonlyMap<string, Rect>;
  /** Groups that had nothing left in them, with their places among their parents' children (−1 for none). */
  readonly removed: readonly { readonly node: DesignNode; readonly index: number }[];
}

export interface GroupFitOptions {
  /** The box of a combined shape, which may be smaller than that of its parts. */
  readonly booleanBounds?: (node: DesignNode) => Rect | null | undefined;
}

/**
 * Gives all groups around the nodes the size of what they hold, which stays where it is, and removes those that hold nothing. null when all
 * of them fit already.
 */
export function computeGroupFit(
  graph: SceneGraph,
  nodeIds: Iterable<string>,
  { booleanBounds }: GroupFitOptions = {},
): GroupFitRecord | null {
  const before = new Map<string, Rect>();
  const after = new Map<string, Rect>();
  const removed: { node: DesignNode; index: number }[] = [];
  const move = (node: DesignNode, box: Rect) => {
    if (!before.has(node.id)) before.set(node.id, boxOf(node));
    graph.updateNode(node.id, box);
    after.set(node.id, box);
  };

  for (const id of groupsAround(graph, nodeIds)) {
    const group = graph.getNode(id);
    const parent = group && graph.parentOf(group);
    if (!group || !parent) continue;
    const children = graph.getChildren(id);
    // A slot stays one without content.
    if (!children.length && group.type === 'GROUP' && !getSlotPropertyId(group)) {
      removed.push({ node: structuredClone(group), index: parent.childIds.indexOf(id) });
      graph.deleteNode(id);
    }
    if (!children.length || isPlacedByVariables(group, children)) continue;
    const ownBox = group.type === 'BOOLEAN_OPERATION' ? booleanBounds?.(group) : undefined;
    // In the group's own space, where it isn't turned.
    const inside = ownBox
      ? { ...ownBox, x: ownBox.x - group.x, y: ownBox.y - group.y }
      : boundsInNodeSpace(childrenThatCount(children), id, graph);
    const { x: dx, y: dy, width, height } = inside;
    const differences = [dx, dy, width - group.width, height - group.height];
    // What is turned is never worked out to the last digit.
    if (differences.every((difference) => Math.abs(difference) < 0.001)) continue;
    const places = children.map(boxOf);
    const center = Matrix2D.mapPoint(getLocalMatrix(group), { x: dx + width / 2, y: dy + height / 2 });
    move(group, { x: center.x - width / 2, y: center.y - height / 2, width, height });
    if (dx || dy)
      children.forEach((child, k) => void move(child, { ...places[k], x: places[k].x - dx, y: places[k].y - dy }));
  }
  return before.size || removed.length ? { before, after, removed } : null;
}

export function applyGroupFit(graph: SceneGraph, { after, removed }: GroupFitRecord): void {
  for (const [id, box] of after) graph.updateNode(id, box);
  for (const { node } of removed) graph.deleteNode(node.id);
}

export function revertGroupFit(graph: SceneGraph, { before, removed }: GroupFitRecord): void {
  for (const { node, index } of [...removed].reverse()) {
    const parentId = node.parentId ?? graph.rootId;
    graph.createNodeWithId(node.id, node.type, parentId, { ...structuredClone(node), childIds: [] });
    if (index >= 0) graph.insertChildAt(node.id, parentId, index);
  }
  for (const [id, box] of before) graph.updateNode(id, box);
}

/** The groups at and around the nodes, those within others first. */
function groupsAround(graph: SceneGraph, nodeIds: Iterable<string>): string[] {
  const depths = new Map<string, number>();
  for (const id of nodeIds) {
    const chain: string[] = [];
    for (let node = graph.getNode(id); node && isFitted(graph, node); node = graph.parentOf(node)) chain.push(node.id);
    chain.forEach((each, k) => void depths.set(each, Math.max(depths.get(each) ?? 0, chain.length - k)));
  }
  return [...depths].sort(([, a], [, b]) => b - a).map(([id]) => id);
}

/** A slot of an instance lies where the component has it, whatever it holds. */
function isFitted(graph: SceneGraph, node: DesignNode): boolean {
  if (!GROUP_NODE_TYPES.has(node.type)) return false;
  return getSlotPropertyId(node) === undefined || getSlotEditContext(graph, node.id).kind !== 'slot';
}

function isPlacedByVariables(group: DesignNode, children: readonly DesignNode[]): boolean {
  const { width, height } = group.boundVariables;
  return Boolean(width || height) || [group, ...children].some(({ boundVariables: { x, y } }) => x || y);
}

/** What is hidden or cut by a mask doesn't make a group larger. */
function childrenThatCount(children: readonly DesignNode[]): readonly DesignNode[] {
  const shown = children.filter(({ visible }) => visible);
  const counted = shown.length ? shown : children;
  const first = counted.findIndex(({ isMask }) => isMask);
  return first < 0 ? counted : counted.filter(({ isMask }, k) => k < first || isMask);
}

function boxOf({ x, y, width, height }: Rect): Rect {
  return { x, y, width, height };
}
