/*
 * Moves a node to another parent or to another place among its siblings, keeping `parentId` and
 * the parents' `childIds` in step. `willChangeNode` is called for the node and both parents before
 * anything is written, and the event goes out once the tree is linked again. `placeAmongChildren`
 * does the linking for each kind of move, but only `reparentNode` also rewrites the node's own
 * place, so that it stays where it was in the world.
 */
import { clamp, Matrix2D } from '#basics';
import { decomposeMatrix } from '../geometry/decomposeMatrix';
import { getLocalMatrix, isTranslationOnly } from '../geometry/localMatrix';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { forgetCombinedOutlines } from './combinedOutlines';
import type { NodeGraph } from './NodeGraph';

export function reparentNode(graph: NodeGraph, id: string, newParentId: string): void {
  const node = graph.nodes.get(id);
  const newParent = graph.nodes.get(newParentId);
  if (!node || !newParent || id === graph.rootId) return;
  if (node.parentId === newParentId || graph.isDescendant(newParentId, id)) return;
  const oldParent = graph.parentOf(node);
  graph.willChangeNode(node, false, { parentId: newParentId });
  for (const changing of [oldParent, newParent]) graph.willChangeNode(changing);
  const from = graph.parentWorldMatrix(oldParent);
  const to = graph.parentWorldMatrix(newParent);
  const oldParentId = node.parentId;
  placeAmongChildren(graph, node, newParent, newParent.childIds.length);
  // Between parents that are merely shifted the difference is enough: with from[2] at 100, to[2]
  // at 30 and x at 5, x becomes 75 and the node still lies at 105.
  if (isTranslationOnly(from) && isTranslationOnly(to)) {
    writable(node).x += from[2] - to[2];
    writable(node).y += from[5] - to[5];
  } else {
    Object.assign(writable(node), decomposeMatrix(node, Matrix2D.multiply(from, getLocalMatrix(node)), to));
  }
  graph.emitter.emit('node:reparented', id, oldParentId, newParentId);
  for (const parent of [oldParent, newParent]) forgetCombinedOutlines(graph, parent);
}

export function reorderChild(graph: NodeGraph, id: string, parentId: string, index: number): void {
  moveToIndex(graph, id, parentId, index, (placed) => placed);
}

export function insertChildAt(graph: NodeGraph, id: string, parentId: string, index: number): void {
  moveToIndex(graph, id, parentId, index, () => index);
}

function moveToIndex(
  graph: NodeGraph,
  id: string,
  parentId: string,
  index: number,
  toldIndex: (placed: number) => number,
): void {
  const node = graph.nodes.get(id);
  const parent = graph.nodes.get(parentId);
  if (!node || !parent || graph.isDescendant(parentId, id)) return;
  const oldParentId = node.parentId;
  const oldParent = graph.parentOf(node);
  graph.willChangeNode(node, false, { parentId });
  // In a move within one parent both are the same node, which the set announces once.
  for (const changing of new Set([oldParent, parent])) graph.willChangeNode(changing);
  const placed = placeAmongChildren(graph, node, parent, index);
  graph.emitter.emit('node:reordered', id, parentId, toldIndex(placed), oldParentId);
  for (const changed of [oldParent, parent]) forgetCombinedOutlines(graph, changed);
}

/** `index` counts the parent's children without the node; answers where it came to lie. */
function placeAmongChildren(graph: NodeGraph, node: DesignNode, parent: DesignNode, index: number): number {
  // Taken out first, so that with children a, b, c moving a to index 1 gives b, a, c.
  removeFromChildren(graph.parentOf(node), node.id);
  removeFromChildren(parent, node.id);
  const { childIds } = writable(parent);
  const placed = clamp(index, 0, childIds.length);
  childIds.splice(placed, 0, node.id);
  writable(node).parentId = parent.id;
  graph.clearAbsPosCache();
  return placed;
}

/**
 * Leaves the children alone where the id isn't among them; without the check, splice(-1, 1) would
 * take out the last child.
 */
export function removeFromChildren(parent: DesignNode | undefined, id: string): void {
  const index = parent?.childIds.indexOf(id) ?? -1;
  if (parent && index >= 0) writable(parent).childIds.splice(index, 1);
}
