/*
 * Turns parts of the layer transparent, by closeness to a colour, by brightness, or by shrinking
 * its alpha. The two keys only choose the weights and threshold; `keyCoverage` makes the cut.
 */
import type { EffectFilters } from '../EffectFilter';
import { filterBasePrologue, hexColorChannels, sampleUnitInterval } from '../filterBlocks';
import { isZero } from '../isZero';
import { keyCoverage } from './keyCoverage';
import { channelTables, svg } from './stylizeMarkup';

/** Effects that make a part of the layer transparent. */
export const keyFilters = {
  'color-key': {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, tolerance, softness }, colors }) {
      const key = hexColorChannels(colors.color);
      // Each channel becomes its distance from the key, so the mean is 0 at an exact match and low
      // values are hidden.
      const distance = channelTables((channel) => sampleUnitInterval(256, (x) => Math.abs(x - key[channel])));
      const mean = [1 / 3, 1 / 3, 1 / 3];
      return filterBasePrologue + distance + keyCoverage(mean, tolerance / 100, softness / 100, amount / 100);
    },
  },
  'luma-key': {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, threshold, softness, invert } }) {
      const sign = Math.round(invert) === 0 ? 1 : -1;
      const luma = [0.2126 * sign, 0.7152 * sign, 0.0722 * sign];
      // The soft range is centred on the threshold. Threshold 50 and softness 20 fade from 0.4 to
      // 0.6; inverted, the negated start is -0.6, which hides brightness above 0.6 and shows it
      // fully below 0.4.
      return keyCoverage(luma, (sign * threshold - softness / 2) / 100, softness / 100, amount / 100);
    },
  },
  'matte-choker': {
    isNeutral: isZero('radius'),
    primitives: ({ numbers }) =>
      filterBasePrologue +
      svg`<feMorphology in="SourceAlpha" operator="erode" radius="${numbers.radius}" result="matte"/>` +
      '<feComposite in="base" in2="matte" operator="in"/>',
  },
} satisfies Partial<EffectFilters>;
