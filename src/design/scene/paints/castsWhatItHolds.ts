import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { hasGround } from './hasGround';

/** These have neither shadows nor a blurred background, though files may say so. */
export const NODES_WITHOUT_SHADOWS: ReadonlySet<DesignNodeType> = new Set(['SECTION', 'BOOLEAN_OPERATION']);

/** Whether a node's shadows are those of all that it shows. Only one with a ground of its own casts that of its shape alone. */
export function castsWhatItHolds({ type, fills, childIds }: Pick<DesignNode, 'type' | 'fills' | 'childIds'>): boolean {
  return childIds.length > 0 && !NODES_WITHOUT_SHADOWS.has(type) && !hasGround(fills);
}
