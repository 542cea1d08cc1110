import type { Layer } from '../project/AnimationProject';
import { plainSourceTime } from './compositionTime';

/** The layer with another in point. What an instance shows stays where it was in time. */
export function trimLayerStartAt(layer: Layer, inPoint: number): Layer {
  if (!layer.compositionId) return { ...layer, inPoint };
  const sourceTime = layer.sourceTime ?? plainSourceTime;
  const offset = sourceTime.offset + (inPoint - layer.inPoint) * sourceTime.rate;
  return { ...layer, inPoint, sourceTime: { ...sourceTime, offset } };
}
