import type { DesignNode } from '../nodes/DesignNode';

/** Whether a node's shadows are those of all that it shows. Only one with a ground of its own casts that of its shape alone. */
export function castsWhatItHolds({ type, fills, childIds }: Pick<DesignNode, 'type' | 'fills' | 'childIds'>): boolean {
  return childIds.length > 0 && type !== 'BOOLEAN_OPERATION' && !fills.some(({ visible }) => visible);
}
