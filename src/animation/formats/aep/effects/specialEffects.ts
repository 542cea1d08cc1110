import { createEffect } from '#animation/document';
import { clamp, colorToHex, radians } from '#basics';
import { convertBoxBlur, convertGaussianBlur } from './blurEffects';
import type { EffectConverter } from './EffectConverter';
import { convertFourColorGradient, convertRamp } from './gradientEffects';
import { setFromParameter } from './setFromParameter';

const convertBrightnessAndContrast: EffectConverter = (parameters) => {
  const brightness = createEffect('brightness');
  const contrast = createEffect('contrast');
  setFromParameter(brightness, 'amount', parameters.read(1));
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
    setFromParameter(effect, 'opacity', parameters.read(2), (value) => (value * 100) / 255);
    const angle = radians(parameters.setting(3) - 90);
    const distance = parameters.read(4);
    setFromParameter(effect, 'x', distance, (value) => value * Math.cos(angle));
    setFromParameter(effect, 'y', distance, (value) => value * Math.sin(angle));
    setFromParameter(effect, 'radius', parameters.read(5), (value) => value * 0.25);
    parameters.setting(6, [0], 0);
    return [effect];
  },
  'ADBE Tint'(parameters) {
    const dark = parameters.color(1);
    const light = parameters.color(2);
    const amount = parameters.read(3);
    parameters.setting(4, [0], 0);
    const isWhole = !amount.animated && amount.value[0] === 100;
    const effect = createEffect(isWhole ? 'duotone' : 'tritone');
    Object.assign(effect.params, { dark: colorToHex(dark), light: colorToHex(light) });
    if (isWhole) return [effect];
    effect.params.mid = colorToHex(dark.map((share, k) => (share + light[k]) / 2));
    setFromParameter(effect, 'amount', amount);
    return [effect];
  },
  'ADBE Invert'(parameters) {
    const effect = createEffect('invert');
    parameters.setting(1, [1]);
    setFromParameter(effect, 'amount', parameters.read(2), (value) => 100 - value);
    return [effect];
  },
  'ADBE Easy Levels2'(parameters) {
    const effect = createEffect('levels');
    parameters.setting(1, [1], 1);
    for (const [black, white, side] of [
      [2, 3, 'input'],
      [5, 6, 'output'],
    ] as const) {
      const ends = { [`${side}Black`]: parameters.read(black, 0), [`${side}White`]: parameters.read(white, 1) };
      // Projects of 8 bits store bytes, others shares.
      const factor = Object.values(ends).every(({ value }) => value[0] <= 1) ? 255 : 1;
      for (const [key, end] of Object.entries(ends)) setFromParameter(effect, key, end, (value) => value * factor);
    }
    setFromParameter(effect, 'gamma', parameters.read(4, 1));
    parameters.ignore(Array.from({ length: 24 }, (_, k) => k + 7));
    return [effect];
  },
  'ADBE Emboss'(parameters) {
    const effect = createEffect('emboss');
    parameters.setting(1, undefined, 0);
    setFromParameter(effect, 'amount', parameters.read(3, 100));
    parameters.ignore([2, 4]);
    return [effect];
  },
  'ADBE Mosaic'(parameters) {
    const effect = createEffect('mosaic');
    const blockSize = (blocks: number) => clamp(Math.round(512 / Math.max(1, blocks)), 1, 64);
    setFromParameter(effect, 'size', parameters.read(1, 10), blockSize);
    parameters.setting(2, undefined, 0);
    parameters.setting(3, [0, 1], 0);
    return [effect];
  },
  'ADBE Offset'(parameters) {
    const effect = createEffect('offset');
    const place = parameters.read(1, undefined, 2);
    setFromParameter(effect, 'x', place);
    setFromParameter(effect, 'y', place, undefined, 1);
    parameters.ignore([2]);
    return [effect];
  },
  'ADBE Radial Wipe'(parameters) {
    const effect = createEffect('radial-wipe');
    setFromParameter(effect, 'progress', parameters.read(1, 0));
    setFromParameter(effect, 'startAngle', parameters.read(2, 0));
    effect.params.reverse = parameters.setting(3, [1, 2], 1) - 1;
    parameters.ignore([4, 5]);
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
    setFromParameter(effect, 'threshold', parameters.read(2, 128), (value) => (value * 100) / 255);
    setFromParameter(effect, 'softness', parameters.read(3, 25), (value) => (value * 100) / 255);
    parameters.ignore([4, 5]);
    return [effect];
  },
};
