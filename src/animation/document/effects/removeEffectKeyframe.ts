import { withoutKeys } from '../keyframes/withoutKeys';
import type { LayerEffect } from '../project/AnimationProject';
import { withEffectTrack } from './withEffectTrack';

/** Removes one key. When the last one goes, the parameter rests at the value that it had at `time`, or at that key's own value without a time. */
export function removeEffectKeyframe(
  effect: LayerEffect,
  parameterKey: string,
  keyId: string,
  time?: number,
): LayerEffect {
  const track = effect.tracks[parameterKey] ?? [];
  const removed = track.find((key) => key.id === keyId);
  if (!removed) return effect;
  const rest = withoutKeys(track, (key) => key === removed);
  return withEffectTrack(effect, parameterKey, rest, time ?? removed.time);
}
