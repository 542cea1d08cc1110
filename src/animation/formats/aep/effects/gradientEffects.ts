/*
 * Converts two gradients by walking their points and colours in numbered pairs. The ramp's points
 * go over unchanged, while those of the four-colour gradient become percentages of the layer and
 * need its size.
 */
import { createEffect } from '#animation/document';
import { colorToHex } from '#basics';
import type { EffectConverter } from './EffectConverter';
import { setFromParameter } from './setFromParameter';

export const convertRamp: EffectConverter = (parameters) => {
  const effect = createEffect('gradient-ramp');
  for (const [end, point, color] of [
    [1, 1, 2],
    [2, 3, 4],
  ]) {
    // The reader hands out a parameter once, so both coordinates come from this one read.
    const place = parameters.read(point, undefined, 2);
    setFromParameter(effect, `x${end}`, place);
    setFromParameter(effect, `y${end}`, place, undefined, 1);
    effect.params[`color${end}`] = colorToHex(parameters.color(color));
  }
  effect.params.shape = parameters.setting(5, [1, 2], 1);
  parameters.setting(6, [0], 0);
  // The blend is a share that counts the other way: 0.25 gives an amount of 75.
  setFromParameter(effect, 'amount', parameters.read(7, 0), (blend) => 100 - 100 * blend);
  parameters.setting(8, [0], 0);
  return [effect];
};

export const convertFourColorGradient: EffectConverter = (parameters, { layerSize }) => {
  const effect = createEffect('four-color-gradient');
  // Where the points and colours stand in a group, its start takes the first number.
  const first = parameters.isKind(1, 'other') ? 2 : 1;
  for (const corner of [1, 2, 3, 4]) {
    // Corner 3 has its point in 5 and its colour in 6, or in 6 and 7 when a group start comes
    // first.
    const point = first + 2 * (corner - 1);
    effect.params[`c${corner}`] = colorToHex(parameters.color(point + 1));
    // An absent point leaves the corner where the new effect has it, but its colour is required.
    if (!parameters.has(point)) continue;
    if (!layerSize || !(layerSize.width > 0 && layerSize.height > 0))
      throw new Error('Не удалось определить размеры слоя для точек градиента.');
    const place = parameters.read(point, undefined, 2);
    setFromParameter(effect, `x${corner}`, place, (x) => (x * 100) / layerSize.width);
    setFromParameter(effect, `y${corner}`, place, (y) => (y * 100) / layerSize.height, 1);
  }
  setFromParameter(effect, 'amount', parameters.read(13, 100));
  // Number 9 may already be taken as the last colour, and dropping it again does nothing.
  parameters.ignore([9, 10, 11, 12, 14]);
  return [effect];
};
