/*
 * Converts two blurs through one helper, which picks the studio's effect by direction and scales
 * the radius by the caller's factor. Each converter passes a function that makes the effect for
 * both directions at once.
 */
import { createEffect, type LayerEffect } from '#animation/document';
import type { ParameterReader } from './createParameterReader';
import type { EffectConverter } from './EffectConverter';
import { setFromParameter } from './setFromParameter';

export const convertGaussianBlur: EffectConverter = (parameters, _source, notice) => {
  const directions = parameters.setting(2, [1, 2, 3], 1);
  if (parameters.setting(3, [0, 1], 0)) notice('effect-edge');
  return [blurAlong(directions, parameters, 0.3, () => createEffect('blur'))];
};

export const convertBoxBlur: EffectConverter = (parameters, _source, notice) => {
  // Read even when the blur turns out directional and has no use for it, because the reader's
  // `finish` may reject what is left unread.
  const iterations = parameters.read(2, 3);
  const directions = parameters.setting(3, [1, 2, 3], 1);
  if (parameters.setting(4, [0, 1], 0)) notice('effect-edge');
  const makeEven = () => {
    const effect = createEffect('box-blur');
    setFromParameter(effect, 'iterations', iterations);
    return effect;
  };
  return [blurAlong(directions, parameters, 0.5, makeEven)];
};

/** After Effects counts the directions: 1 both, 2 horizontal, 3 vertical. */
function blurAlong(
  directions: number,
  parameters: ParameterReader,
  factor: number,
  makeEven: () => LayerEffect,
): LayerEffect {
  const effect = directions === 1 ? makeEven() : createEffect('directional-blur');
  // Clears both axes, so the one not chosen doesn't keep its default.
  if (directions !== 1) Object.assign(effect.params, { horizontal: 0, vertical: 0 });
  const key = { 1: 'radius', 2: 'horizontal', 3: 'vertical' }[directions] ?? 'radius';
  // A radius of 10 with the factor 0.3 becomes 3.
  setFromParameter(effect, key, parameters.read(1), (value) => value * factor);
  return effect;
}
