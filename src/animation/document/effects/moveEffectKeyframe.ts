import { isKeyOnFrame } from '../keyframes/frameGrid';
import { sortedByTime } from '../keyframes/keyframeValueAt';
import type { LayerEffect } from '../project/AnimationProject';
import { keyableEffectParameter } from './keyableEffectParameter';
import { snapEffectTime } from './snapEffectTime';

/** Moves a key to the frame nearest to `newTime`; it takes the place of a key that is already there. */
export function moveEffectKeyframe(
  effect: LayerEffect,
  parameterKey: string,
  keyId: string,
  newTime: number,
  fps: number,
  duration?: number,
): LayerEffect {
  keyableEffectParameter(effect, parameterKey);
  const time = snapEffectTime(newTime, fps, duration);
  const track = effect.tracks[parameterKey] ?? [];
  const moved = track.find((key) => key.id === keyId);
  if (!moved) return effect;
  const others = track.filter((key) => key !== moved && !isKeyOnFrame(key, time, fps));
  if (moved.time === time && others.length === track.length - 1) return effect;
  return { ...effect, tracks: { ...effect.tracks, [parameterKey]: sortedByTime([...others, { ...moved, time }]) } };
}
