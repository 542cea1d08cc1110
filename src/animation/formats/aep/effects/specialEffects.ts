/*
 * Turns the parameters of one After Effects effect into a list of studio effects, with a converter
 * picked by match name from the table below. A converter creates its effects, then lets
 * setFromParameter copy value and keys, converting both alike. What comes through `setting` or
 * `color` is written straight into `params` as one still value. Where the studio has one parameter
 * for two of the source's, or two for one, the converter does the sums itself.
 */
import { createEffect } from '#animation/document';
import { clamp, colorToHex, radians } from '#basics';
import { convertBoxBlur, convertGaussianBlur } from './blurEffects';
import { convertLevels } from './convertLevels';
import type { EffectConverter } from './EffectConverter';
import { convertFourColorGradient, convertRamp } from './gradientEffects';
import { setFromParameter } from './setFromParameter';

const convertBrightnessAndContrast: EffectConverter = (parameters) => {
  const brightness = createEffect('brightness');
  const contrast = createEffect('contrast');
  setFromParameter(brightness, 'amount', parameters.read(1));
  // Shifted by 100, keys included: 0 becomes 100, and -50 becomes 50.
  setFromParameter(contrast, 'amount', parameters.read(2), (value) => value + 100);
  parameters.setting(3, [0, 1], 0);
  return [brightness, contrast];
};

/** Effects that need more than a row of the table: their parameters depend on each other, or choose the studio's effect. */
export const specialEffects: Record<string, EffectConverter> = {
  'ADBE Gaussian Blur': convertGaussianBlur,
  'ADBE Gaussian Blur 2': convertGaussianBlur,
  'ADBE Box Blur': convertBoxBlur,
  'ADBE Box Blur2': convertBoxBlur,
  'ADBE Ramp': convertRamp,
  'ADBE 4ColorGradient': convertFourColorGradient,
  'ADBE Brightness & Contrast': convertBrightnessAndContrast,
  'ADBE Brightness & Contrast 2': convertBrightnessAndContrast,
  'ADBE Drop Shadow'(parameters) {
    const effect = createEffect('shadow');
    effect.params.color = colorToHex(parameters.color(1));
    // From a scale up to 255 to percent: 127.5 becomes 50.
    setFromParameter(effect, 'opacity', parameters.read(2), (value) => (value * 100) / 255);
    // A direction of 0 points up and 90 to the right, while cosine and sine count from the x axis,
    // with y growing downwards; hence the quarter turn. A direction of 135 gives 45 degrees, so a
    // distance of 10 becomes about 7.07 in both x and y.
    const angle = radians(parameters.setting(3) - 90);
    const distance = parameters.read(4);
    // Both offsets come from the one distance, so a key of it yields a key at the same time on
    // each track. The angle must be a single number for that, as every key is converted with it.
    setFromParameter(effect, 'x', distance, (value) => value * Math.cos(angle));
    setFromParameter(effect, 'y', distance, (value) => value * Math.sin(angle));
    // A quarter of the source's number: 20 becomes 5.
    setFromParameter(effect, 'radius', parameters.read(5), (value) => value * 0.25);
    parameters.setting(6, [0], 0);
    return [effect];
  },
  'ADBE Tint'(parameters) {
    const dark = parameters.color(1);
    const light = parameters.color(2);
    const amount = parameters.read(3);
    parameters.setting(4, [0], 0);
    // Only a still amount of exactly 100 can do without an amount in the studio. An animated one
    // takes the other branch even if its static value is 100, since its keys need a track to go
    // to.
    const isWhole = !amount.animated && amount.value[0] === 100;
    const effect = createEffect(isWhole ? 'duotone' : 'tritone');
    Object.assign(effect.params, { dark: colorToHex(dark), light: colorToHex(light) });
    if (isWhole) return [effect];
    // Halfway between the two colours, share by share, so that the middle lies on the straight
    // blend from dark to light: 0 and 1 give 0.5. It has to be worked out before the colours
    // become text.
    effect.params.mid = colorToHex(dark.map((share, k) => (share + light[k]) / 2));
    setFromParameter(effect, 'amount', amount);
    return [effect];
  },
  'ADBE Invert'(parameters) {
    const effect = createEffect('invert');
    parameters.setting(1, [1]);
    // Counted from the opposite end: 0 becomes 100, and 25 becomes 75.
    setFromParameter(effect, 'amount', parameters.read(2), (value) => 100 - value);
    return [effect];
  },
  'ADBE Easy Levels2': convertLevels,
  'ADBE Emboss'(parameters) {
    const effect = createEffect('emboss');
    parameters.setting(1, undefined, 0);
    setFromParameter(effect, 'amount', parameters.read(3, 100));
    parameters.ignore([2, 4]);
    return [effect];
  },
  'ADBE Mosaic'(parameters) {
    const effect = createEffect('mosaic');
    // Turns a number of blocks into the size of one: 10 gives 51, since 51.2 is rounded. Anything
    // up to 8 ends at the upper limit of 64, and counts below 1 are treated as 1.
    const blockSize = (blocks: number) => clamp(Math.round(512 / Math.max(1, blocks)), 1, 64);
    setFromParameter(effect, 'size', parameters.read(1, 10), blockSize);
    parameters.setting(2, undefined, 0);
    parameters.setting(3, [0, 1], 0);
    return [effect];
  },
  'ADBE Offset'(parameters, { middle }) {
    const effect = createEffect('offset');
    // The point is where the layer's middle comes to lie.
    const place = parameters.read(1, undefined, 2);
    const [left, top] = middle ?? parameters.refuse(1);
    // What remains is the shift from the middle: with a middle of 960, a point at 1000 gives 40.
    setFromParameter(effect, 'x', place, (x) => x - left);
    // The last argument picks the point's second component, for the value and for the keys.
    setFromParameter(effect, 'y', place, (y) => y - top, 1);
    parameters.ignore([2]);
    return [effect];
  },
  'ADBE Radial Wipe'(parameters, { middle }) {
    const effect = createEffect('radial-wipe');
    setFromParameter(effect, 'progress', parameters.read(1, 0));
    setFromParameter(effect, 'startAngle', parameters.read(2, 0));
    if (parameters.has(3)) {
      const { value, animated } = parameters.read(3, undefined, 2);
      // Less than 1 away on each axis still counts as the middle: 960.4 passes against 960, but
      // 961 doesn't. Without a known middle this is undefined, which the next line treats as being
      // elsewhere.
      const isMiddle = middle?.every((place, axis) => Math.abs(place - value[axis]) < 1);
      if (animated || !isMiddle) parameters.refuse(3);
    }
    // Choices numbered from 1 become 0 or 1, as do the mode of Minimax and the inversion of the
    // luma key below.
    effect.params.reverse = parameters.setting(4, [1, 2], 1) - 1;
    parameters.ignore([5]);
    return [effect];
  },
  'ADBE Minimax'(parameters) {
    const effect = createEffect('minimax');
    effect.params.mode = parameters.setting(1, [1, 2], 1) - 1;
    setFromParameter(effect, 'radius', parameters.read(2, 2));
    parameters.ignore([3, 4]);
    return [effect];
  },
  'ADBE Luma Key'(parameters) {
    const effect = createEffect('luma-key');
    effect.params.invert = parameters.setting(1, [1, 2], 1) - 1;
    // Both limits go from a scale up to 255 to percent: 128 becomes about 50.2, and a softness of
    // 25 about 9.8.
    setFromParameter(effect, 'threshold', parameters.read(2, 128), (value) => (value * 100) / 255);
    setFromParameter(effect, 'softness', parameters.read(3, 25), (value) => (value * 100) / 255);
    parameters.ignore([4, 5]);
    return [effect];
  },
};
