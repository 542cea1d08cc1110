import type { DesignNode } from './DesignNode';

/** Whether a layer shows the filled outline that it keeps, and not what else it says. Of the ellipses, arcs do. */
export function isDrawnByOutline({ type, arcData }: Pick<DesignNode, 'type' | 'arcData'>): boolean {
  return type === 'VECTOR' || type === 'BOOLEAN_OPERATION' || (type === 'ELLIPSE' && arcData !== null);
}

/** Whether the outlines that a file had of a layer still count. Boxes, stars and the like are drawn from their sizes, which may have changed since. */
export function keepsOutlines(node: Pick<DesignNode, 'type' | 'arcData'>): boolean {
  return isDrawnByOutline(node) || node.type === 'TEXT' || node.type === 'LINE';
}
