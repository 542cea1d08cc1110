import { clamp } from '#basics';
import { keyframeValueAt } from '../keyframes/keyframeValueAt';
import type { LayerEffect } from '../project/AnimationProject';
import type { EffectParameterDefinition, NumberParameterDefinition } from './EffectDefinition';
import { getEffectDefinition } from './getEffectDefinition';

/** The effect with its parameters' values at `time`, every number within its range; the effect itself when it stores just those. */
export function effectParamsAt(effect: LayerEffect, time: number): LayerEffect {
  let params: Record<string, number | string> | undefined;
  for (const parameter of getEffectDefinition(effect.type).parameters) {
    const value = parameter.kind === 'number' ? numberAt(effect, parameter, time) : restParameter(effect, parameter);
    if (value === effect.params[parameter.key]) continue;
    params ??= { ...effect.params };
    params[parameter.key] = value;
  }
  return params ? { ...effect, params } : effect;
}

function numberAt(effect: LayerEffect, parameter: NumberParameterDefinition, time: number): number {
  const stored = restParameter(effect, parameter);
  const fallback = typeof stored === 'number' ? stored : parameter.defaultValue;
  const value = keyframeValueAt(effect.tracks[parameter.key], time, fallback);
  return clampToParameter(Number.isFinite(value) ? value : parameter.defaultValue, parameter);
}

/** The parameter's value while it has no keys. An effect that doesn't say a later one has the catalogue's default. */
export function restParameter(
  { params }: Pick<LayerEffect, 'params'>,
  { key, defaultValue }: EffectParameterDefinition,
): number | string {
  return params[key] ?? defaultValue;
}

/** The nearest value within the parameter's range. */
export function clampToParameter(value: number, { min, max }: NumberParameterDefinition): number {
  return clamp(value, min, max);
}
