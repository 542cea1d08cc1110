import { type Layer, layerContourList, pointSpan } from '#animation/document';
import type { PathPoint } from '#basics';
import { resizeBox } from './resizeBox';

/** The path with other points in its first contour. Its size changes with them, so that the points which stay are drawn where they were. */
export function replacePathPoints(layer: Layer, points: readonly PathPoint[]): Layer {
  const before = pointSpan(layerContourList(layer));
  const after = pointSpan(layerContourList({ ...layer, points }));
  const resize = (axis: 0 | 1) => (size: number) =>
    before[axis] > 1e-8 ? (size * after[axis]) / before[axis] : after[axis];
  return { ...resizeBox(layer, { width: resize(0), height: resize(1) }), points };
}
