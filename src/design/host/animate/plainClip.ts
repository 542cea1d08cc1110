import type { Box } from '#basics';

/** A clip that is a box, which a group's own frame can be. */
export interface PlainClip extends Box {
  readonly radius: number;
}

/** Nothing for other shapes, and for a box smaller than any composition. */
export function plainClip({ children }: Element): PlainClip | undefined {
  const [shape] = children;
  if (children.length !== 1 || shape.tagName !== 'rect' || shape.hasAttribute('transform')) return undefined;
  const [width, height, radius] = ['width', 'height', 'rx'].map((name) => Number(shape.getAttribute(name)));
  return width >= 16 && height >= 16 ? { minX: 0, minY: 0, maxX: width, maxY: height, radius } : undefined;
}
