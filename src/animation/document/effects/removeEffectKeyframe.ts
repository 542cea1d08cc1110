import { withoutKeys } from '../keyframes/withoutKeys';
import type { LayerEffect } from '../project/AnimationProject';
import { effectParamsAt } from './effectParamsAt';

/** Removes one key. When the last one goes, the parameter rests at the value that it had at `time`, or at that key's own value without a time. */
export function removeEffectKeyframe(
  effect: LayerEffect,
  parameterKey: string,
  keyId: string,
  time?: number,
): LayerEffect {
  const { [parameterKey]: track = [], ...tracks } = effect.tracks;
  const removed = track.find((key) => key.id === keyId);
  if (!removed) return effect;
  const keys = withoutKeys(track, (key) => key === removed);
  if (keys.length) return { ...effect, tracks: { ...effect.tracks, [parameterKey]: keys } };
  const restValue = time === undefined ? removed.value : effectParamsAt(effect, time).params[parameterKey];
  return { ...effect, tracks, params: { ...effect.params, [parameterKey]: restValue } };
}
