import { type Layer, layerContourList, layerOutline } from '#animation/document';
import type { Subpath } from '#basics';

/** The contours that a path has, or that a rectangle or an ellipse would have as one. */
export function contoursOf(layer: Layer): Subpath[] {
  if (layer.kind === 'path') return layerContourList(layer);
  const { v, i, o, c } = layerOutline(layer);
  const points = v.map(([x, y], k) => ({ x, y, inX: i[k][0], inY: i[k][1], outX: o[k][0], outY: o[k][1] }));
  return [{ points, closed: c }];
}
