/*
 * Turns the pull on one corner into a single factor, limited by the scales of all the layers, and
 * applies it to positions as well as scales, so that the distances between layers grow with them.
 */
import type { Layer } from '#animation/document';
import type { Box, Vector } from '#basics';
import { boxCorner } from './boxHandles';
import type { Placement } from './scaleAbout';
import { clampScaleFactor, growthByCorner } from './scaleLimits';

/** Scales layers together so that a corner of `box` around them follows `target`; the opposite corner stays. */
export function scaleSelectionByCorner(
  poses: readonly Layer[],
  box: Box,
  target: Vector,
  corner: number,
  room = 0,
): Placement[] {
  // Corners 0 and 3 lie opposite each other, as do 1 and 2.
  const fixed = boxCorner(box, 3 - corner);
  const dragged = boxCorner(box, corner);
  const sides: Vector = [dragged[0] - fixed[0], dragged[1] - fixed[1]];
  const reach: Vector = [target[0] - fixed[0], target[1] - fixed[1]];
  const factor = clampScaleFactor(growthByCorner(reach, sides, room), poses);
  return poses.map(({ x, y, scaleX, scaleY }) => ({
    x: fixed[0] + (x - fixed[0]) * factor,
    y: fixed[1] + (y - fixed[1]) * factor,
    scaleX: scaleX * factor,
    scaleY: scaleY * factor,
  }));
}
