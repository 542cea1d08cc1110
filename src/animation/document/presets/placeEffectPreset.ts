import { validateLayerEffects } from '../effects/validateLayerEffects';
import type { LayerEffect } from '../project/AnimationProject';
import type { KeyframeBudget } from './keyframeBudget';

/** Copies of the effects with ids of their own, ready for a layer of a composition of this duration; refused where there is no room for them. */
export function placeEffectPreset(
  effects: readonly LayerEffect[],
  duration: number,
  budget: KeyframeBudget,
): LayerEffect[] {
  if (effects.length > budget.effects)
    throw new Error('Недостаточно места для всех эффектов. Удалите лишние эффекты на слое или в проекте.');
  let { keys } = budget;
  for (const track of effects.flatMap((effect) => Object.values(effect.tracks))) {
    if (track.some((key) => key.time > duration))
      throw new Error('Ключи эффекта выходят за конец композиции. Увеличьте её длительность.');
    keys -= track.length;
    if (keys < 0) throw new Error('Превышен лимит ключей проекта. Удалите лишние ключи.');
  }
  return validateLayerEffects(effects, duration, true);
}
