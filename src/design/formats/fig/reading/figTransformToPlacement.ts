import { type DesignNode, placementOf } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

type Placement = Pick<DesignNode, 'x' | 'y' | 'width' | 'height' | 'rotation' | 'flipX' | 'flipY'>;

/** A file says where a layer's corner lies after turning, a node where it lies before. */
export function figTransformToPlacement(
  { size = { x: 100, y: 100 }, transform }: Fig.NodeChange,
  type: DesignNode['type'],
): Placement {
  const { x: width, y: height } = size;
  if (!transform) return { x: 0, y: 0, width, height, rotation: 0, flipX: false, flipY: false };
  const { m00, m01, m02, m10, m11, m12 } = transform;
  return { width, height, ...placementOf([m00, m01, m02, m10, m11, m12, 0, 0, 1], { type, width, height }) };
}
