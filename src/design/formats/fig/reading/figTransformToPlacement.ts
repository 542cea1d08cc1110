import { type DesignNode, getLocalMatrix } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

type Placement = Pick<DesignNode, 'x' | 'y' | 'width' | 'height' | 'rotation' | 'flipX' | 'flipY'>;

/** A file says where a layer's corner lies after turning, a node where it lies before. Scale and skew of the matrix don't count. */
export function figTransformToPlacement(
  { size = { x: 100, y: 100 }, transform }: Fig.NodeChange,
  type: DesignNode['type'],
): Placement {
  const { x: width, y: height } = size;
  if (!transform) return { x: 0, y: 0, width, height, rotation: 0, flipX: false, flipY: false };
  const { m00, m01, m02, m10, m11, m12 } = transform;
  const flipX = m00 * m11 - m01 * m10 < 0;
  const rotation = (Math.atan2(m10, flipX ? m11 : m00) * 180) / Math.PI;
  if (!rotation && !flipX) return { x: m02, y: m12, width, height, rotation, flipX, flipY: false };
  // A line turns about its start, so it would begin elsewhere if it were turned and mirrored where it only is upside down.
  const isUpsideDown = type === 'LINE' && height > 0 && flipX && Math.abs(rotation) === 180;
  const turned = isUpsideDown
    ? { width, height, rotation: 0, flipX: false, flipY: true }
    : { width, height, rotation, flipX, flipY: false };
  const [, , left, , , top] = getLocalMatrix({ ...turned, type, x: 0, y: 0 });
  return { ...turned, x: m02 - left, y: m12 - top };
}
