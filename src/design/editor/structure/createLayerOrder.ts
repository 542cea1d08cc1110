/*
 * Changes the order, the visibility and the locks of layers, each as a recorded step. For the
 * selection, a function works out the wanted order of ids in each parent, and only places that
 * differ are written. Moves of a single layer may also change its parent, which has to pass
 * canMoveInto first. The lists run from the back to the front, so a higher index lies further in
 * front.
 */
import { assertEditable, type DesignNode } from '#design/scene';
import { setLinkedVisibility } from '../components/setLinkedVisibility';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { writeLayer } from '../update/writeLayer';
import { canMoveInto } from './containers';
import { moveInto } from './moveInto';

/** Which layers lie in front, which are seen, and which can be touched. */
export function createLayerOrder(context: EditorContext) {
  const { selectedNodes, recordStep } = context;

  /** What holds selected layers that get another place in it, with the order there. */
  function newOrders(newOrder: NewOrder): { parent: DesignNode; order: string[] }[] {
    const { graph, state } = context;
    // Layers with the same parent are handled together, so each parent gets one new order. Parents
    // whose order would stay as it is drop out, which is also how canReorderSelected finds out
    // that nothing can go further.
    const parents = new Set(selectedNodes().flatMap((node) => graph.parentOf(node) ?? []));
    return [...parents]
      .map((parent) => ({ parent, order: newOrder([...parent.childIds], state.selectedIds) }))
      .filter(({ parent, order }) => order.some((id, k) => id !== parent.childIds[k]));
  }

  function reorderSelected(label: string, newOrder: NewOrder): void {
    recordStep(label, () => {
      for (const { parent, order } of newOrders(newOrder)) {
        assertEditable(context.graph, parent.id);
        if (ensureInstancePartsEditable(context, [parent.id])) applyChildOrder(parent, order);
      }
    });
  }

  function applyChildOrder(parent: DesignNode, order: readonly string[]): void {
    // Places are filled from 0 upwards. An id that is still to come lies at or above the index, so
    // putting it there leaves the places already filled alone.
    for (const [index, id] of order.entries())
      if (parent.childIds[index] !== id) context.graph.insertChildAt(id, parent.id, index);
  }

  function moveTo(node: DesignNode, parentId: string, index: number): void {
    const { graph } = context;
    // A node without a parent counts as lying on the current page.
    const oldParentId = node.parentId ?? context.state.currentPageId;
    const isOtherParent = oldParentId !== parentId;
    if (isOtherParent && !canMoveInto(graph, node.id, parentId)) return;
    // Both are checked before the step begins, so a refusal here records none.
    for (const id of [node.id, parentId]) assertEditable(graph, id);
    recordStep('Reorder', () => {
      if (!ensureInstancePartsEditable(context, [parentId, oldParentId])) return;
      // The node has to be in its new parent before it can be given a place among the children
      // there.
      if (isOtherParent) moveInto(context, [node], parentId);
      graph.reorderChild(node.id, parentId, index);
    });
  }

  /** Each layer to the opposite of its own state. */
  function toggleVisibility(label: string, nodes: readonly DesignNode[]): void {
    const { graph } = context;
    for (const { id } of nodes) assertEditable(graph, id);
    recordStep(label, () => {
      // The new states are all worked out before the first write. If a linked change reached a
      // later node of the list, reading that node only then would turn it back.
      for (const [node, visible] of nodes.map((each) => [each, !each.visible] as const)) {
        if (!setLinkedVisibility(context, node.id, visible)) writeLayer(graph, node.id, { visible });
      }
    });
  }

  function toggleNodeLock(id: string): void {
    const { graph } = context;
    const node = graph.getNode(id);
    if (!node) return;
    assertEditable(graph, id);
    // The label names the state that the layer gets, not the one it has.
    const locked = !node.locked;
    recordStep(locked ? 'Lock layer' : 'Unlock layer', () => void writeLayer(graph, id, { locked }));
  }

  return {
    /** Neighbours that are selected move as one. */
    bringForward: () => reorderSelected('Bring forward', orders.forward),
    sendBackward: () => reorderSelected('Send backward', orders.backward),
    bringToFront: () => reorderSelected('Bring to front', orders.front),
    sendToBack: () => reorderSelected('Send to back', orders.back),
    /** Whether a selected layer has any further to go this way. */
    canReorderSelected: (way: keyof typeof orders): boolean =>
      newOrders(orders[way]).some(({ parent }) => isOutsideLockedPart(context, parent.id)),

    setChildOrder(parentId: string, order: readonly string[], label = 'Reorder'): void {
      const parent = context.graph.getNode(parentId);
      // Only the places that the order names are compared: [a] already fits children [a, b], and
      // an empty order fits any. Then no step is recorded.
      if (!parent || order.every((id, k) => parent.childIds[k] === id)) return;
      assertEditable(context.graph, parentId);
      recordStep(label, () => {
        if (ensureInstancePartsEditable(context, [parentId])) applyChildOrder(parent, order);
      });
    },
    reorderChildWithUndo(id: string, parentId: string, index: number): void {
      const node = context.graph.getNode(id);
      if (node) moveTo(node, parentId, index);
    },
    reorderInAutoLayout(id: string, frameId: string, index: number): void {
      const { graph } = context;
      const node = graph.getNode(id);
      // A frame that isn't found counts as one without auto layout, so nothing moves.
      if (node && (graph.getNode(frameId)?.layoutMode ?? 'NONE') !== 'NONE') moveTo(node, frameId, index);
    },

    toggleNodeVisibility(id: string): void {
      const node = context.graph.getNode(id);
      if (node) toggleVisibility(node.visible ? 'Hide layer' : 'Show layer', [node]);
    },
    toggleNodeLock,
    toggleVisibility: () => toggleVisibility('Toggle visibility', selectedNodes()),
    toggleLock: () =>
      recordStep('Toggle lock', () => {
        // Each layer flips by itself, so in a mixed selection the locked and the unlocked ones
        // swap.
        for (const id of context.state.selectedIds) toggleNodeLock(id);
      }),
  };
}

type NewOrder = (childIds: readonly string[], selected: ReadonlySet<string>) => string[];

const orders = {
  forward: raised,
  // Going back is going forward in the reversed list: with c selected, [a, b, c] becomes [c, b,
  // a], then [b, c, a], and turned round again [a, c, b].
  backward: (ids, selected) => raised(ids.toReversed(), selected).toReversed(),
  // Both halves keep their inner order: with a and c selected, [a, b, c, d] becomes [b, d, a, c].
  front: (ids, selected) => [...ids.filter((id) => !selected.has(id)), ...ids.filter((id) => selected.has(id))],
  back: (ids, selected) => [...ids.filter((id) => selected.has(id)), ...ids.filter((id) => !selected.has(id))],
} satisfies Record<string, NewOrder>;

/** Each selected one passes the one in front of it, unless that is selected, too. */
function raised(childIds: readonly string[], selected: ReadonlySet<string>): string[] {
  const order = [...childIds];
  // Runs from the front to the back, so that each selected layer moves one place at most; the
  // other way, one layer would be carried on to the front. With a and b selected, [a, b, c, d]
  // becomes [a, c, b, d] and then [c, a, b, d].
  for (let k = order.length - 2; k >= 0; k--) {
    const [lower, upper] = [order[k], order[k + 1]];
    if (selected.has(lower) && !selected.has(upper)) order.splice(k, 2, upper, lower);
  }
  return order;
}
