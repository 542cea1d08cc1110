import { invalidBezierMessage, isValidBezier } from '../keyframes/easing';
import { type EasingName, isKeyAt, type KeyBezier, type Keyframe } from '../keyframes/Keyframe';
import { sortedByTime } from '../keyframes/keyframeValueAt';
import { newKeyId } from '../keyframes/keyMaker';
import { withPartedCurve } from '../keyframes/withPartedCurve';
import type { LayerEffect } from '../project/AnimationProject';
import { keyableEffectParameter } from './keyableEffectParameter';

/**
 * Sets a key, or changes the one at the same time, which keeps its id and what isn't given. `null` takes a key's bezier away.
 * A new key without an easing takes over the rest of the curve that it parts. A `maker` is what sets it in place of somebody's hand.
 */
export function setEffectKeyframe(
  effect: LayerEffect,
  parameterKey: string,
  time: number,
  value: number,
  easing?: EasingName,
  bezier?: KeyBezier | null,
  maker?: string,
): LayerEffect {
  const { min, max } = keyableEffectParameter(effect, parameterKey);
  if (!Number.isFinite(time) || time < 0 || !Number.isFinite(value) || value < min || value > max)
    throw new Error('Некорректный ключ эффекта.');
  if (bezier && !isValidBezier(bezier)) throw new Error(invalidBezierMessage);

  const track = effect.tracks[parameterKey] ?? [];
  const found = track.find((key) => isKeyAt(key, time));
  const curve = bezier === undefined ? found?.bezier : bezier;
  const key: Keyframe = {
    id: found?.id ?? newKeyId(maker),
    time,
    value,
    easing: easing ?? found?.easing ?? 'linear',
    ...(curve && { bezier: curve }),
  };
  if (found && isSameKey(found, key)) return effect;
  const keys = sortedByTime(found ? track.map((other) => (other === found ? key : other)) : [...track, key]);
  const isOnCurve = !found && !easing && !curve;
  return { ...effect, tracks: { ...effect.tracks, [parameterKey]: isOnCurve ? withPartedCurve(keys, time) : keys } };
}

function isSameKey(a: Keyframe, b: Keyframe): boolean {
  return a.time === b.time && a.value === b.value && a.easing === b.easing && `${a.bezier}` === `${b.bezier}`;
}
