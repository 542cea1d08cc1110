import type { Matrix } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import { getLocalMatrix } from './localMatrix';
import type { Size } from './Rect';

/**
 * How a node is said to be placed whose box has this matrix. Mirroring both ways is turning, so a matrix can be said in two ways, and this is the
 * one that a design has once it was opened again. Scale and skew don't count.
 */
export function placementOf(
  [m00, m01, m02, m10, m11, m12]: Matrix,
  { type, width, height }: Pick<DesignNode, 'type' | keyof Size>,
): Pick<DesignNode, 'x' | 'y' | 'rotation' | 'flipX' | 'flipY'> {
  const flipX = m00 * m11 - m01 * m10 < 0;
  const rotation = (Math.atan2(m10, flipX ? m11 : m00) * 180) / Math.PI;
  if (!rotation && !flipX) return { x: m02, y: m12, rotation, flipX, flipY: false };
  // A line turns about its start, so it would begin elsewhere if it were turned and mirrored where it only is upside down.
  const isUpsideDown = type === 'LINE' && height > 0 && flipX && Math.abs(rotation) === 180;
  const turned = isUpsideDown ? { rotation: 0, flipX: false, flipY: true } : { rotation, flipX, flipY: false };
  const [, , left, , , top] = getLocalMatrix({ ...turned, type, width, height, x: 0, y: 0 });
  return { ...turned, x: m02 - left, y: m12 - top };
}
