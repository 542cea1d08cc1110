import { type AnimationProject, createLayer, type Layer, pointSpan } from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import type { PathPoint } from '#basics';

/** A new path layer through points of the composition, placed in their middle. Level and upright lines are `least` high or wide. */
export function pathLayerAround(
  points: readonly PathPoint[],
  view: AnimationProject,
  least: number,
  look: Partial<Layer>,
): Layer {
  const [width, height] = pointSpan([{ points: [...points] }]);
  const x = Math.min(...points.map((point) => point.x)) + width / 2;
  const y = Math.min(...points.map((point) => point.y)) + height / 2;
  // Any other size than that of the points would stretch the curves between them.
  const size = (length: number) => Math.min(length || least, propertyRanges.width[1]);
  return createLayer('path', view, {
    ...look,
    x,
    y,
    width: size(width),
    height: size(height),
    points: points.map((point) => ({ ...point, x: point.x - x, y: point.y - y })),
  });
}
