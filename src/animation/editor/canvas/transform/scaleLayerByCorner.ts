import type { Layer } from '#animation/document';
import { type Box, clamp, type Vector } from '#basics';
import { boxCorner } from './boxHandles';
import { type Placement, reachFrom, scaleAbout } from './scaleAbout';
import { clampScaleFactor, greatestScale, leastScale, strongerFactor } from './scaleLimits';

/** Scales the layer so that a corner of `box`, which lies in its own coordinates, comes to `target` while the opposite one stays. */
export function scaleLayerByCorner(
  pose: Layer,
  box: Box,
  target: Vector,
  corner: number,
  keepAspect: boolean,
): Placement {
  const fixed = boxCorner(box, 3 - corner);
  const dragged = boxCorner(box, corner);
  const reach = reachFrom(pose, fixed, target);
  const scaleX = scaleLike(pose.scaleX, reach[0] / (dragged[0] - fixed[0] || 1));
  const scaleY = scaleLike(pose.scaleY, reach[1] / (dragged[1] - fixed[1] || 1));
  if (!keepAspect) return scaleAbout(pose, fixed, scaleX, scaleY);
  const wanted = strongerFactor(scaleX / (pose.scaleX || leastScale), scaleY / (pose.scaleY || leastScale));
  const factor = clampScaleFactor(wanted, [pose]);
  return scaleAbout(pose, fixed, pose.scaleX * factor, pose.scaleY * factor);
}

/** A mirrored layer stays mirrored, also when it is dragged past its fixed corner. */
function scaleLike(before: number, scale: number): number {
  return (before < 0 ? -1 : 1) * clamp(Math.abs(scale), leastScale, greatestScale);
}
