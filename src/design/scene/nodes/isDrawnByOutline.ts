import type { DesignNode } from './DesignNode';

/** Whether a layer shows the filled outline that it keeps, and not what else it says. Of the ellipses, arcs do. */
export function isDrawnByOutline({ type, arcData }: Pick<DesignNode, 'type' | 'arcData'>): boolean {
  return type === 'VECTOR' || type === 'BOOLEAN_OPERATION' || (type === 'ELLIPSE' && arcData !== null);
}
