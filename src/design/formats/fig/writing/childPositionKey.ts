/*
 * Finds the text that sorts a node among its siblings: a key chosen in the context wins, then one
 * assigned together with those of all its siblings, and on pages or without a parent one made from
 * the index.
 */
import type { DesignNode } from '#design/scene';
import { assignOrderKeys } from '../order/assignOrderKeys';
import { fractionalPosition } from '../order/orderKeys';
import type { FigWriteContext } from './FigWriteContext';

/** Sorts a node among its siblings. As many as possible keep the keys that they came with; on pages the caller counts. */
export function childPositionKey(context: FigWriteContext, node: DesignNode, index: number): string {
  const { graph, orderKeys } = context;
  const chosen = orderKeys.get(node.id);
  if (chosen) return chosen;
  const parent = graph.parentOf(node);
  if (!parent || parent.type === 'CANVAS') return fractionalPosition(index);
  // Siblings that are `internalOnly` have no key in the map and fall back to the index.
  return siblingKeys(context, parent).get(node.id) ?? fractionalPosition(index);
}

/**
 * Worked out once for each parent and then remembered in the context, so children that are added
 * or moved after the first call aren't seen.
 */
function siblingKeys({ graph, remembered }: FigWriteContext, parent: DesignNode): ReadonlyMap<string, string> {
  const known = remembered.childKeys.get(parent.id);
  if (known) return known;
  const siblings = graph.getChildren(parent.id).filter(({ internalOnly }) => !internalOnly);
  const assigned = assignOrderKeys(siblings.map(({ source }) => source.orderKey));
  const keys = new Map(siblings.map(({ id }, k) => [id, assigned[k]]));
  remembered.childKeys.set(parent.id, keys);
  return keys;
}
