import type { Layer } from '#animation/document';
import type { LookRecipe } from './LookRecipe';

export function recipeAppliesToLayer({ roundedOnly }: LookRecipe, layer: Layer): boolean {
  return !roundedOnly || layer.kind === 'rectangle' || isRoundedByClip(layer);
}

/** Pictures and instances get round corners only by being cut to them. */
export function isRoundedByClip({ image, compositionId }: Layer): boolean {
  return image !== undefined || compositionId !== undefined;
}
