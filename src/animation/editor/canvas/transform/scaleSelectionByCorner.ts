import type { Layer } from '#animation/document';
import type { Box, Vector } from '#basics';
import { boxCorner } from './boxHandles';
import type { Placement } from './scaleAbout';
import { clampScaleFactor, strongerFactor } from './scaleLimits';

/** Scales layers together so that a corner of `box` around them follows `target`; the opposite corner stays. */
export function scaleSelectionByCorner(poses: readonly Layer[], box: Box, target: Vector, corner: number): Placement[] {
  const fixed = boxCorner(box, 3 - corner);
  const dragged = boxCorner(box, corner);
  const [growX, growY] = [0, 1].map((axis) => (target[axis] - fixed[axis]) / (dragged[axis] - fixed[axis] || 1));
  const factor = clampScaleFactor(strongerFactor(growX, growY), poses);
  return poses.map(({ x, y, scaleX, scaleY }) => ({
    x: fixed[0] + (x - fixed[0]) * factor,
    y: fixed[1] + (y - fixed[1]) * factor,
    scaleX: scaleX * factor,
    scaleY: scaleY * factor,
  }));
}
