import { createEffect } from '#animation/document';
import type { EffectConverter } from './EffectConverter';
import { setFromParameter } from './setFromParameter';

/** Black, white and gamma are shares. What people set stands in the histogram, and the parameters behind it only show it. */
export const convertLevels: EffectConverter = (parameters) => {
  const effect = createEffect('levels');
  const histogram = parameters.record(2);
  if (histogram) {
    const [all, ...others] = channelsOf(histogram);
    if (!all || others.some((channel) => `${channel}` !== `${unchanged}`)) parameters.refuse(2);
    for (const [k, { key, factor }] of places.entries()) effect.params[key] = Number((all[k] * factor).toFixed(3));
    parameters.ignore([1, 3, 4, 5, 6, 7]);
  } else {
    parameters.setting(1, [1], 1);
    for (const [k, { key, factor }] of places.entries())
      setFromParameter(effect, key, parameters.read(k + 3, unchanged[k]), (value) => value * factor);
  }
  parameters.ignore([2, 8, 9]);
  return [effect];
};

const places = [
  { key: 'inputBlack', factor: 255 },
  { key: 'inputWhite', factor: 255 },
  { key: 'gamma', factor: 1 },
  { key: 'outputBlack', factor: 255 },
  { key: 'outputWhite', factor: 255 },
];
const unchanged = [0, 1, 1, 0, 1];

/** For all colours together, then for red, green, blue and alpha; nothing for a histogram of another form. */
function channelsOf(histogram: Uint8Array): number[][] {
  const headerLength = 8;
  if (histogram.length !== headerLength + 4 * 25) return [];
  const view = new DataView(histogram.buffer, histogram.byteOffset + headerLength);
  return Array.from({ length: 5 }, (_, channel) => unchanged.map((_, k) => view.getFloat32(4 * (5 * channel + k))));
}
