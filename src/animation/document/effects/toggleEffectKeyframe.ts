import { isKeyOnFrame } from '../keyframes/frameGrid';
import type { LayerEffect } from '../project/AnimationProject';
import { effectParamsAt } from './effectParamsAt';
import { keyableEffectParameter } from './keyableEffectParameter';
import { removeEffectKeyframe } from './removeEffectKeyframe';
import { setEffectKeyframe } from './setEffectKeyframe';
import { snapEffectTime } from './snapEffectTime';

/** Removes the parameter's key of the playhead's frame, or adds one there. What the effect shows at the playhead stays, and an added key leaves its motion as it was. */
export function toggleEffectKeyframe(
  effect: LayerEffect,
  parameterKey: string,
  time: number,
  fps: number,
  duration?: number,
): LayerEffect {
  keyableEffectParameter(effect, parameterKey);
  const frameTime = snapEffectTime(time, fps, duration);
  const key = effect.tracks[parameterKey]?.find((each) => isKeyOnFrame(each, frameTime, fps));
  if (key) return removeEffectKeyframe(effect, parameterKey, key.id, time);
  const value = Number(effectParamsAt(effect, time).params[parameterKey]);
  return setEffectKeyframe(effect, parameterKey, frameTime, value);
}
