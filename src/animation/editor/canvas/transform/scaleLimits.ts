import { fileLayerRanges, type Layer } from '#animation/document';
import { clamp, type Vector } from '#basics';

/** A drag makes no scale smaller or greater than these, and never mirrors a layer. */
export const leastScale = 0.01;
/** All that a layer can have: a line of small text that fills its frame is 30 times as large as it was typed. */
export const greatestScale = fileLayerRanges.scaleX[1];

/** The factor as far as the scales of all layers can follow it. */
export function clampScaleFactor(factor: number, poses: readonly Layer[]): number {
  const scales = poses
    .flatMap(({ scaleX, scaleY }) => [Math.abs(scaleX), Math.abs(scaleY)])
    .filter((scale) => scale > 1e-12);
  if (!scales.length) return 1;
  const most = greatestScale / Math.max(...scales);
  return clamp(factor, Math.min(most, leastScale / Math.min(...scales)), most);
}

/**
 * How much a frame with these sides grows when its pulled corner comes to `reach` from the fixed one: the side that changes more counts. One that is shorter
 * than `room`, which its handles have between them, counts as long as the other one: a pull across a line would make a bar of it, or a dot.
 */
export function growthByCorner(reach: Vector, sides: Vector, room: number): number {
  const longest = Math.max(...sides.map(Math.abs));
  const [across, down] = sides.map((side, axis) => {
    const length = Math.abs(side) < room ? longest : Math.abs(side);
    return (Math.sign(side) * (reach[axis] - side)) / (length || 1);
  });
  return 1 + (Math.abs(across) > Math.abs(down) ? across : down);
}
