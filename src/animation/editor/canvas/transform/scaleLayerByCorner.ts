import type { Layer } from '#animation/document';
import { type Box, clamp, type Vector } from '#basics';
import { boxCorner } from './boxHandles';
import { type Placement, reachFrom, scaleAbout } from './scaleAbout';
import { clampScaleFactor, greatestScale, growthByCorner, leastScale } from './scaleLimits';

/** Scales the layer so that a corner of `box`, which lies in its own coordinates, comes to `target` while the opposite one stays. */
export function scaleLayerByCorner(
  pose: Layer,
  box: Box,
  target: Vector,
  corner: number,
  keepAspect: boolean,
  room = 0,
): Placement {
  const fixed = boxCorner(box, 3 - corner);
  const dragged = boxCorner(box, corner);
  const reach = reachFrom(pose, fixed, target);
  const [width, height] = [dragged[0] - fixed[0], dragged[1] - fixed[1]];
  if (!keepAspect) {
    const scaleX = scaleLike(pose.scaleX, reach[0] / (width || 1));
    return scaleAbout(pose, fixed, scaleX, scaleLike(pose.scaleY, reach[1] / (height || 1)));
  }
  const sides: Vector = [width * (pose.scaleX || leastScale), height * (pose.scaleY || leastScale)];
  const factor = clampScaleFactor(Math.abs(growthByCorner(reach, sides, room)), [pose]);
  return scaleAbout(pose, fixed, pose.scaleX * factor, pose.scaleY * factor);
}

/** A mirrored layer stays mirrored, also when it is dragged past its fixed corner. */
function scaleLike(before: number, scale: number): number {
  return (before < 0 ? -1 : 1) * clamp(Math.abs(scale), leastScale, greatestScale);
}
