import type { Layer } from '#animation/document';
import { type Box, clamp, type Vector } from '#basics';
import { boxSide } from './boxHandles';
import { type Placement, reachFrom, scaleAbout } from './scaleAbout';
import { greatestScale, leastScale } from './scaleLimits';

/** Stretches the layer along one of its axes until a side of `box`, which lies in its own coordinates, comes to `target` while the opposite side stays. */
export function resizeBySideHandle(pose: Layer, box: Box, target: Vector, side: number): Placement {
  const fixed = boxSide(box, (side + 2) % 4);
  const axis = side % 2;
  const length = boxSide(box, side)[axis] - fixed[axis];
  const before = axis ? pose.scaleY : pose.scaleX;
  const sign = before < 0 ? -1 : 1;
  const wanted = Math.abs(length) > 1e-12 ? reachFrom(pose, fixed, target)[axis] / length : before;
  const scale = sign * clamp(sign * wanted, leastScale, greatestScale);
  return axis ? scaleAbout(pose, fixed, pose.scaleX, scale) : scaleAbout(pose, fixed, scale, pose.scaleY);
}
