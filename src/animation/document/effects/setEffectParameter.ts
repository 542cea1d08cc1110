import { isKeyOnFrame } from '../keyframes/frameGrid';
import type { LayerEffect } from '../project/AnimationProject';
import { clampToParameter } from './effectParamsAt';
import { getEffectDefinition } from './getEffectDefinition';
import { isEffectColor } from './isEffectColor';
import { setEffectKeyframe } from './setEffectKeyframe';
import { snapEffectTime } from './snapEffectTime';

/** Changes what a parameter shows at `time`: the key of that frame, which is added when it is missing, or the stored value of a parameter without keys. */
export function setEffectParameter(
  effect: LayerEffect,
  parameterKey: string,
  value: number | string,
  time: number,
  fps: number,
  duration?: number,
): LayerEffect {
  const parameter = getEffectDefinition(effect.type).parameters.find(({ key }) => key === parameterKey);
  if (!parameter) throw new Error('Неизвестный параметр эффекта.');
  if (parameter.kind === 'color') {
    if (!isEffectColor(value)) throw new Error('Некорректный цвет эффекта.');
    return withStoredValue(effect, parameterKey, value);
  }
  if (typeof value !== 'number' || !Number.isFinite(value)) throw new Error('Некорректное значение эффекта.');
  const allowed = clampToParameter(value, parameter);
  const frameTime = snapEffectTime(time, fps, duration);
  const track = effect.tracks[parameterKey];
  if (!track?.length) return withStoredValue(effect, parameterKey, allowed);
  const key = track.find((each) => isKeyOnFrame(each, frameTime, fps));
  return setEffectKeyframe(effect, parameterKey, key?.time ?? frameTime, allowed);
}

function withStoredValue(effect: LayerEffect, parameterKey: string, value: number | string): LayerEffect {
  if (effect.params[parameterKey] === value) return effect;
  return { ...effect, params: { ...effect.params, [parameterKey]: value } };
}
