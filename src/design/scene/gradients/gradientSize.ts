import type { Size } from '../geometry/Rect';

/** The box over which a layer's gradients run. Lines are as flat as can be, and still have colours along them. */
export function gradientSize({ width, height }: Size): Size {
  return { width: width || 1, height: height || 1 };
}
