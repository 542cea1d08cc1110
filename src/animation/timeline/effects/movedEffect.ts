import type { LayerEffect } from '#animation/document';

/** The effects with one of them a step further; the list itself at its ends. */
export function movedEffect(effects: LayerEffect[], id: string, step: 1 | -1): LayerEffect[] {
  const place = effects.findIndex((effect) => effect.id === id);
  const neighbour = effects[place + step];
  if (!neighbour || place < 0) return effects;
  return effects.with(place + step, effects[place]).with(place, neighbour);
}
