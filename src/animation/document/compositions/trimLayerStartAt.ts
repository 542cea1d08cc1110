import type { AnimationProject, Layer } from '../project/AnimationProject';
import { lastFrameTime, plainSourceTime } from './compositionTime';

/**
 * The layer with another in point. What an instance shows stays where it was in time; where there is nothing to show before it, the instance begins with
 * it all the same.
 */
export function trimLayerStartAt(
  layer: Layer,
  inPoint: number,
  { compositions }: Pick<AnimationProject, 'compositions'>,
): Layer {
  const source = compositions?.find(({ id }) => id === layer.compositionId);
  if (!source) return { ...layer, inPoint };
  const sourceTime = layer.sourceTime ?? plainSourceTime;
  const { rate, offset, repeat } = sourceTime;
  const sameInTime = offset + (inPoint - layer.inPoint) * rate;
  const first =
    rate < 0
      ? Math.min(sameInTime, Math.max(offset, lastFrameTime(source)))
      : Math.max(sameInTime, Math.min(offset, 0));
  return { ...layer, inPoint, sourceTime: { ...sourceTime, offset: repeat === 'once' ? first : sameInTime } };
}
