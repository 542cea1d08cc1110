/*
 * Turns contours in composition coordinates into a path layer: their vertices give the box, its
 * middle becomes the position, and the points are stored relative to that middle.
 */
import { moveContour, type PathPoint, type Subpath } from '#basics';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { contourFields } from './contourFields';
import { pointSpan } from './layerOutline';

/** A path layer around the middle of its vertices, where the contours lie in the composition. */
export function pathLayerFromContours(
  contours: readonly Subpath[],
  project: AnimationProject,
  overrides: Partial<Layer>,
): Layer {
  const [width, height] = pointSpan(contours);
  // Vertices from 10 to 30 have a width of 20 and their middle at 20, so they are stored from -10
  // to 10.
  const x = leastOf(contours, 'x') + width / 2;
  const y = leastOf(contours, 'y') + height / 2;
  const fields = contourFields(contours.map((contour) => moveContour(contour, -x, -y)));
  // Overrides come last and replace even the measured place and size.
  return createLayer('path', project, { ...fields, x, y, width, height, ...overrides });
}

function leastOf(contours: readonly Subpath[], axis: keyof Pick<PathPoint, 'x' | 'y'>): number {
  return contours.reduce(
    (least, { points }) => points.reduce((low, point) => Math.min(low, point[axis]), least),
    Infinity,
  );
}
