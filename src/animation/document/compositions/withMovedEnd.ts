import { withMotionsAt } from '../motion/withMotionsAt';
import type { CompositionFrame, Layer } from '../project/AnimationProject';
import { withLayerEnd } from './withLayerEnd';

/** The layer with another end, to which its ready exit goes along. */
export function withMovedEnd(layer: Layer, outPoint: number, frame: Pick<CompositionFrame, 'duration' | 'fps'>): Layer {
  return withLayerEnd(withMotionsAt(layer, 'out', outPoint, frame.fps), outPoint, frame);
}
