import type { LayerEffect } from '../project/AnimationProject';
import type { NumberParameterDefinition } from './EffectDefinition';
import { getEffectDefinition } from './getEffectDefinition';

/** The effect's number parameter with that key; only numbers may carry keys. */
export function keyableEffectParameter(effect: LayerEffect, key: string): NumberParameterDefinition {
  const parameter = getEffectDefinition(effect.type).parameters.find((each) => each.key === key);
  if (parameter?.kind !== 'number') throw new Error('Этот параметр эффекта не поддерживает ключевые кадры.');
  return parameter;
}
