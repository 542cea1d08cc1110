import type { DesignNode } from '../nodes/DesignNode';
import type { Point } from './Point';

/** The corners of a polygon or star in its box, clockwise from the top. */
export function polygonPoints(
  node: Pick<DesignNode, 'type' | 'width' | 'height' | 'pointCount' | 'starInnerRadius'>,
): Point[] {
  const isStar = node.type === 'STAR';
  const count = Math.max(3, node.pointCount) * (isStar ? 2 : 1);
  return Array.from({ length: count }, (_, k) => {
    const angle = -Math.PI / 2 + (2 * Math.PI * k) / count;
    const reach = isStar && k % 2 ? node.starInnerRadius : 1;
    return {
      x: node.width / 2 + (node.width / 2) * reach * Math.cos(angle),
      y: node.height / 2 + (node.height / 2) * reach * Math.sin(angle),
    };
  });
}
