import type { PathPoint } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { layerContourList } from '../project/projectLayers';
import { pointSpan } from './layerOutline';
import { resizeBox } from './resizeBox';

/** The layer with other points in its first contour. Its size changes with them, so that the points which stay are drawn where they were. */
export function withPoints(layer: Layer, points: readonly PathPoint[]): Layer {
  const before = pointSpan(layerContourList(layer));
  const after = pointSpan(layerContourList({ ...layer, points }));
  const resize = (axis: 0 | 1) => (size: number) =>
    before[axis] > 1e-8 ? (size * after[axis]) / before[axis] : after[axis];
  return { ...resizeBox(layer, { width: resize(0), height: resize(1) }), points };
}
