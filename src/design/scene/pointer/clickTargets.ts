import type { NodeGraph } from '../document/NodeGraph';
import type { Point } from '../geometry/Point';
import type { DesignNode } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { nodeAtPoint } from './nodeAtPoint';
import { isOpenContainer, isTopLevelAutoLayout } from './openContainers';
import { fromCanvas, fromParent, holds } from './ownSpace';

/** The node that a click at the point selects: the outermost that isn't open and holds nothing selected. */
export function selectableAtPoint(
  graph: NodeGraph,
  point: Point,
  scopeId: string,
  selectedIds: Iterable<string>,
  tolerance: number,
): DesignNode | null {
  const hit = nodeAtPoint(graph, point, scopeId, { isDeep: true, tolerance });
  if (!hit) return bareFrameAt(graph, point, scopeId);
  const entered = enteredNodes(graph, scopeId, selectedIds);
  const selected = pathBelow(graph, scopeId, hit).findLast(
    (node) => node.locked || !(entered.has(node) || isOpenContainer(graph, node)),
  );
  if (selected) return selected;
  const bareFrame = bareFrameAt(graph, point, hit.id);
  if (bareFrame) return bareFrame;
  return isTopLevelAutoLayout(graph, hit) || !isOpenContainer(graph, hit) ? hit : null;
}

/** The deepest node at the point when everything from the scope down to it is open. */
export function openContainerAtPoint(graph: NodeGraph, point: Point, scopeId: string): DesignNode | null {
  const hit = nodeAtPoint(graph, point, scopeId, { isDeep: true, tolerance: 0 });
  const isOpen = (node: DesignNode) => isOpenContainer(graph, node) && !isTopLevelAutoLayout(graph, node);
  return hit && pathBelow(graph, scopeId, hit).every(isOpen) ? hit : null;
}

/** The node and all around it, up to the scope's own child. */
function pathBelow(graph: NodeGraph, scopeId: string, node: DesignNode): DesignNode[] {
  const path: DesignNode[] = [];
  for (let each: DesignNode | undefined = node; each && each.id !== scopeId; each = graph.parentOf(each)) {
    path.push(each);
  }
  return path;
}

/** The nodes in which the user works already: what is selected, and all around it. */
function enteredNodes(graph: NodeGraph, scopeId: string, selectedIds: Iterable<string>): Set<DesignNode> {
  const entered = new Set<DesignNode>();
  for (const id of selectedIds) {
    const node = graph.nodes.get(id);
    if (!node) continue;
    const [selected, ...around] = pathBelow(graph, scopeId, node);
    if (selected?.childIds.length && !GROUP_NODE_TYPES.has(selected.type)) entered.add(selected);
    for (const each of around) entered.add(each);
  }
  return entered;
}

/** A frame that shows nothing at the point is found by its box alone, when it lies directly in the container. */
function bareFrameAt(graph: NodeGraph, point: Point, containerId: string): DesignNode | null {
  const container = graph.nodes.get(containerId);
  if (!container) return null;
  const inside = fromCanvas(graph, container, point);
  const isAtPoint = (node: DesignNode) =>
    node.type === 'FRAME' &&
    node.visible &&
    !node.internalOnly &&
    (!isOpenContainer(graph, node) || isTopLevelAutoLayout(graph, node)) &&
    holds(node, fromParent(node, inside));
  return graph.getChildren(containerId).findLast(isAtPoint) ?? null;
}
