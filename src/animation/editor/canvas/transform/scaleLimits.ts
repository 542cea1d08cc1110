import { fileLayerRanges, type Layer } from '#animation/document';
import { clamp } from '#basics';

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

/** The factor that changes more. */
export function strongerFactor(a: number, b: number): number {
  return Math.abs(a - 1) > Math.abs(b - 1) ? a : b;
}
