import type { LayerEffect } from '../project/AnimationProject';
import { generateId } from '../project/generateId';
import { getEffectDefinition } from './getEffectDefinition';

/** A new effect of the type, switched on and with the catalogue's values. */
export function createEffect(type: string): LayerEffect {
  const { parameters } = getEffectDefinition(type);
  const params = Object.fromEntries(parameters.map(({ key, defaultValue }) => [key, defaultValue]));
  return { id: generateId(), type, enabled: true, params, tracks: {} };
}
