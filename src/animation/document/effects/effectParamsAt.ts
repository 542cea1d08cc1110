import { clamp } from '#basics';
import { keyframeValueAt } from '../keyframes/keyframeValueAt';
import type { LayerEffect } from '../project/AnimationProject';
import type { NumberParameterDefinition } from './EffectDefinition';
import { getEffectDefinition } from './getEffectDefinition';

/** The effect with its parameters' values at `time`, every number within its range; the effect itself when it stores just those. */
export function effectParamsAt(effect: LayerEffect, time: number): LayerEffect {
  let params: Record<string, number | string> | undefined;
  for (const parameter of getEffectDefinition(effect.type).parameters) {
    if (parameter.kind !== 'number') continue;
    const value = numberAt(effect, parameter, time);
    if (value === effect.params[parameter.key]) continue;
    params ??= { ...effect.params };
    params[parameter.key] = value;
  }
  return params ? { ...effect, params } : effect;
}

function numberAt(effect: LayerEffect, parameter: NumberParameterDefinition, time: number): number {
  const stored = effect.params[parameter.key];
  const fallback = typeof stored === 'number' ? stored : parameter.defaultValue;
  const value = keyframeValueAt(effect.tracks[parameter.key], time, fallback);
  return clampToParameter(Number.isFinite(value) ? value : parameter.defaultValue, parameter);
}

/** The nearest value within the parameter's range. */
export function clampToParameter(value: number, { min, max }: NumberParameterDefinition): number {
  return clamp(value, min, max);
}
