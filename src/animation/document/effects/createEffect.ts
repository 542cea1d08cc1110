import { generateId } from '#basics';
import type { Track } from '../keyframes/Keyframe';
import type { LayerEffect } from '../project/AnimationProject';
import { getEffectDefinition } from './getEffectDefinition';

/** A new effect of the type, switched on and with the catalogue's values. */
export function createEffect(type: string): NewEffect {
  const { parameters } = getEffectDefinition(type);
  const params = Object.fromEntries(parameters.map(({ key, defaultValue }) => [key, defaultValue]));
  return { id: generateId(), type, enabled: true, params, tracks: {} };
}

/** Its parameters and keys can be set until somebody else has it. */
interface NewEffect extends LayerEffect {
  readonly params: Record<string, number | string>;
  readonly tracks: Record<string, Track>;
}
