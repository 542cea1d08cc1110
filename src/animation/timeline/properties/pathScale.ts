import { type Layer, layerContourList, stretchFactor } from '#animation/document';
import { cubicExtremes, type PathPoint, type Subpath } from '#basics';

type Sides = Record<'width' | 'height', number>;

/** How wide and high a path is drawn, as a share of its stored size. That is how far its points lie apart, and curves reach further. */
export function pathScale(path: Layer): Sides {
  const { points, subpaths, closed } = path;
  const known = measured.get(points);
  if (known && known.subpaths === subpaths && known.closed === closed) return known.scale;
  const contours = layerContourList(path);
  const scale = { width: reachOf(contours, 'x', 'inX', 'outX'), height: reachOf(contours, 'y', 'inY', 'outY') };
  measured.set(points, { subpaths, closed, scale });
  return scale;
}

/** By points, since each step of a size or a place has another layer with the same ones. */
const measured = new WeakMap<readonly PathPoint[], { subpaths: Layer['subpaths']; closed: boolean; scale: Sides }>();

/** Points that lie on one line say nothing of how far the curves between them reach, so their size stays as it is stored. */
function reachOf(contours: readonly Subpath[], at: 'x' | 'y', inwards: 'inX' | 'inY', outwards: 'outX' | 'outY') {
  let [low, high] = [Infinity, -Infinity];
  const include = (place: number) => {
    if (place < low) low = place;
    if (place > high) high = place;
  };
  for (const { points } of contours) for (const point of points) include(point[at]);
  const span = high - low;
  for (const { points, closed } of contours)
    for (let k = closed ? 0 : 1; k < points.length; k++) {
      const from = points[(k || points.length) - 1];
      const to = points[k];
      const a = from[at] + (from[outwards] ?? 0);
      const b = to[at] + (to[inwards] ?? 0);
      // A curve never leaves the hull of its control points.
      if (a < low || b < low || a > high || b > high) cubicExtremes(from[at], a, b, to[at]).forEach(include);
    }
  return stretchFactor(high - low, span);
}
