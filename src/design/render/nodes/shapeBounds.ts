import { type Bounds, type DesignNode, nodeVisualBounds } from '#design/scene';

/** Around all that a node draws, in its own coordinates; null for what may reach further than its shape says. */
export function shapeBounds(node: DesignNode): Bounds | null {
  if (node.childIds.length || node.type === 'TEXT') return null;
  const unturned = { ...node, rotation: 0, flipX: false, flipY: false };
  const { minX, minY, maxX, maxY } = nodeVisualBounds(unturned, () => ({ x: 0, y: 0 }));
  // The faint ends of blurs reach further than their radius, and smoothed edges further than the shape.
  const faint = Math.max(1, ...node.effects.map(({ radius }) => radius));
  return { minX: minX - faint, minY: minY - faint, maxX: maxX + faint, maxY: maxY + faint };
}
