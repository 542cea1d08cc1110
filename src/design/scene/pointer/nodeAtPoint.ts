/*
 * Finds what lies under the pointer by walking down from a scope, with the point turned into each
 * node's own box on the way. One function goes through a container's children and the other
 * decides for a single child, and they call each other until a node is hit or nothing is left.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { Point } from '../geometry/Point';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { isTopLevelAutoLayout } from './openContainers';
import { fromCanvas, fromParent, holds } from './ownSpace';

export interface NodeAtPointOptions {
  /** Looks into components, instances and groups, which otherwise count as a whole. */
  readonly isDeep: boolean;
  /** How far the point may miss shapes and groups. */
  readonly tolerance: number;
}

/** The top-most node inside the scope at a point of the canvas. */
export function nodeAtPoint(
  graph: NodeGraph,
  point: Point,
  scopeId: string,
  options: NodeAtPointOptions,
): DesignNode | null {
  const scope = graph.nodes.get(scopeId);
  return scope ? childAt(graph, scope, fromCanvas(graph, scope, point), options) : null;
}

function childAt(
  graph: NodeGraph,
  container: DesignNode,
  point: Point,
  options: NodeAtPointOptions,
): DesignNode | null {
  if (container.clipsContent && !holds(container, point)) return null;
  // The last child is painted on top, so it is asked first.
  for (let k = container.childIds.length - 1; k >= 0; k--) {
    const child = graph.nodes.get(container.childIds[k]);
    if (!child?.visible || child.internalOnly) continue;
    const hit = hitOf(graph, child, fromParent(child, point), options);
    if (hit) return hit;
  }
  return null;
}

function hitOf(graph: NodeGraph, node: DesignNode, point: Point, options: NodeAtPointOptions): DesignNode | null {
  const { isDeep, tolerance } = options;
  if (!searchedTypes.has(node.type)) return holds(node, point, tolerance) ? node : null;
  if (!isDeep && (node.type === 'COMPONENT' || node.type === 'INSTANCE')) {
    // An instance without paint of its own is hit only where one of its parts is.
    return holds(node, point) && (hasVisiblePaint(node) || childAt(graph, node, point, options)) ? node : null;
  }
  if (node.type === 'GROUP') {
    // The tolerance widens the box here so that a near miss of a child still reaches it; between
    // the children only the exact box counts.
    if (!holds(node, point, tolerance)) return null;
    const inside = childAt(graph, node, point, options);
    if (inside) return isDeep ? inside : node;
    return holds(node, point) ? node : null;
  }
  const inside = childAt(graph, node, point, options);
  // A locked container stands in for its content, even in a deep search.
  if (inside) return node.locked ? node : inside;
  // An unpainted frame lets the point through to what lies beneath, unless it is a top-level auto
  // layout frame.
  return holds(node, point) && (hasVisiblePaint(node) || isTopLevelAutoLayout(graph, node)) ? node : null;
}

/** All others count as one shape, whatever they hold. */
const searchedTypes: ReadonlySet<DesignNodeType> = new Set([
  'CANVAS',
  'FRAME',
  'GROUP',
  'SECTION',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
]);

function hasVisiblePaint({ fills, strokes }: DesignNode): boolean {
  return fills.some(({ visible }) => visible) || strokes.some(({ visible }) => visible);
}
