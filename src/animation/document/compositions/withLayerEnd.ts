import { timeTolerance } from '../keyframes/frameGrid';
import type { CompositionFrame, Layer } from '../project/AnimationProject';

/**
 * The layer with its end at `outPoint`. On the frame that begins there it no longer shows, since the next layer may begin with it. Only at the end of
 * its composition it does: nothing comes after that.
 */
export function withLayerEnd(layer: Layer, outPoint: number, { duration }: Pick<CompositionFrame, 'duration'>): Layer {
  const { exclusiveEnd: _, ...rest } = layer;
  return { ...rest, outPoint, ...(outPoint < duration - timeTolerance && { exclusiveEnd: true }) };
}
