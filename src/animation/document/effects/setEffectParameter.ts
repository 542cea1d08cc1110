import { isSameNumber } from '#basics';
import { isKeyOnFrame } from '../keyframes/frameGrid';
import type { Keyframe } from '../keyframes/Keyframe';
import { isReadyMade, trackMaker } from '../keyframes/keyMaker';
import type { LayerEffect } from '../project/AnimationProject';
import { changeOfParameter } from './changeOfParameter';
import type { NumberParameterDefinition } from './EffectDefinition';
import { clampToParameter, effectParamsAt, restParameter } from './effectParamsAt';
import { getEffectDefinition } from './getEffectDefinition';
import { isEffectColor } from './isEffectColor';
import { setEffectKeyframe } from './setEffectKeyframe';
import { snapEffectTime } from './snapEffectTime';

/**
 * Changes what a parameter shows at `time`: the stored value of a parameter without keys, all of its motion where a style has made that, or the key of that
 * frame, which is added when it is missing. Also in a style it is that key alone where it is among the `chosen` ones, or where the whole can't have the value.
 */
export function setEffectParameter(
  effect: LayerEffect,
  parameterKey: string,
  value: number | string,
  time: number,
  fps: number,
  duration?: number,
  chosen: readonly Pick<Keyframe, 'id'>[] = [],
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
  const isForAll = isReadyMade(track) && !chosen.some(({ id }) => id === key?.id);
  const whole = isForAll ? withValueForAll(effect, parameter, allowed, time) : undefined;
  const at = key?.time ?? frameTime;
  return whole ?? setEffectKeyframe(effect, parameterKey, at, allowed, undefined, undefined, trackMaker(track));
}

/** The effect in which all values of a parameter go along with the one at `time`, if that leads there. */
function withValueForAll(
  effect: LayerEffect,
  parameter: NumberParameterDefinition,
  value: number,
  time: number,
): LayerEffect | undefined {
  const { key } = parameter;
  const track = effect.tracks[key];
  const shownBy = (each: LayerEffect) => Number(effectParamsAt(each, time).params[key]);
  const change = changeOfParameter(parameter, track, shownBy(effect), value);
  if (!change) return undefined;
  const whole = {
    ...withStoredValue(effect, key, change(Number(restParameter(effect, parameter)))),
    tracks: { ...effect.tracks, [key]: track.map((each) => ({ ...each, value: change(each.value) })) },
  };
  return isSameNumber(shownBy(whole), value) ? whole : undefined;
}

function withStoredValue(effect: LayerEffect, parameterKey: string, value: number | string): LayerEffect {
  if (effect.params[parameterKey] === value) return effect;
  return { ...effect, params: { ...effect.params, [parameterKey]: value } };
}
