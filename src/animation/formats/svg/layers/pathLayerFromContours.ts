/*
 * Makes a path layer from contours in composition coordinates. The middle of the vertices becomes
 * the layer's position, and the points are shifted to be relative to it.
 */
import {
  type AnimationProject,
  createLayer,
  type Layer,
  type PathPoint,
  pointSpan,
  type Subpath,
} from '#animation/document';

/** A path layer around the middle of its vertices, where the contours lie in the composition. */
export function pathLayerFromContours(
  contours: readonly Subpath[],
  project: AnimationProject,
  overrides: Partial<Layer>,
): Layer {
  const [width, height] = pointSpan(contours);
  const x = leastOf(contours, 'x') + width / 2;
  const y = leastOf(contours, 'y') + height / 2;
  // Vertices from x = 10 to 30 give x = 20 and points from -10 to 10. At least one contour is
  // required, since the first supplies the layer's own points.
  const [first, ...subpaths] = contours.map((contour) => moveContour(contour, -x, -y));
  return createLayer('path', project, {
    ...{ x, y, width, height, points: first.points, closed: first.closed },
    ...(subpaths.length && { subpaths }),
    ...overrides,
  });
}

export function moveContour({ points, closed }: Subpath, x: number, y: number): Subpath {
  // Handles are offsets from their point, so moving the point carries them along.
  return { points: points.map((point) => ({ ...point, x: point.x + x, y: point.y + y })), closed };
}

function leastOf(contours: readonly Subpath[], axis: keyof Pick<PathPoint, 'x' | 'y'>): number {
  return contours.reduce(
    (least, { points }) => points.reduce((low, point) => Math.min(low, point[axis]), least),
    Infinity,
  );
}
