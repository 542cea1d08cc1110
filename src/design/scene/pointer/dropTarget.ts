/*
 * Searches the tree below a scope for the container that takes a drop, carrying the point from
 * each parent into its child's own box. Children are asked before the container around them, and
 * later siblings before earlier ones.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { Point } from '../geometry/Point';
import type { DesignNode } from '../nodes/DesignNode';
import { fromCanvas, fromParent, holds } from './ownSpace';

export interface DropTargetOptions {
  /** Given, these component sets take what is dropped, and components don't. */
  readonly componentSetIds?: ReadonlySet<string> | undefined;
}

/** The deepest container inside the scope that takes what is dropped at the point. */
export function dropTargetAtPoint(
  graph: NodeGraph,
  point: Point,
  excludedIds: ReadonlySet<string>,
  scopeId: string,
  { componentSetIds }: DropTargetOptions,
): DesignNode | null {
  const takesDrops = ({ id, type }: DesignNode) =>
    type === 'FRAME' ||
    type === 'SECTION' ||
    type === 'INSTANCE' ||
    (componentSetIds ? type === 'COMPONENT_SET' && componentSetIds.has(id) : type === 'COMPONENT');
  // Groups are searched though they take nothing themselves, so a frame within one is still found.
  const isSearched = (node: DesignNode) =>
    takesDrops(node) || node.type === 'GROUP' || (node.type === 'COMPONENT_SET' && !componentSetIds);

  const search = (container: DesignNode, inside: Point): DesignNode | null => {
    // Without clipping the search goes on, as children may stick out of the box.
    if (container.type !== 'CANVAS' && container.clipsContent && !holds(container, inside)) return null;
    for (const child of graph.getChildren(container.id).reverse()) {
      if (excludedIds.has(child.id) || child.internalOnly || !child.visible || child.locked || !isSearched(child))
        continue;
      const own = fromParent(child, inside);
      const hit = search(child, own) ?? (takesDrops(child) && holds(child, own) ? child : null);
      if (hit) return hit;
    }
    return null;
  };

  // The scope itself isn't returned, so a drop on its free area gives null.
  const scope = graph.nodes.get(scopeId);
  return scope ? search(scope, fromCanvas(graph, scope, point)) : null;
}
