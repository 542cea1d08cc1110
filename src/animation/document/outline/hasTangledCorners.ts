import { roundingSteps } from '#basics';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { layerContours } from './layerOutline';
import { isCornerRoundable } from './roundedLayerContours';

/** Whether rounding the corners of a project takes so long that it would hold the pages of others: lines in the way of each other cost the most. It finds out step by step. */
export function* hasTangledCorners(project: AnimationProject): Generator<void, boolean> {
  const effort = { left: mostCloseLooks };
  for (const layer of listAllLayers(project)) {
    const radius = largestRadius(layer);
    if (radius > 0 && isCornerRoundable(layer))
      for (const contour of layerContours(layer)) {
        yield* roundingSteps(contour, radius, false, effort);
        if (effort.left <= 0) return true;
      }
  }
  return false;
}

/** About a third of a second. Scribbles of 10,000 points stay below. */
const mostCloseLooks = 1_000_000;

function largestRadius({ cornerRadius, tracks }: Layer): number {
  return Math.max(cornerRadius, ...(tracks.cornerRadius ?? []).map(({ value }) => value));
}
