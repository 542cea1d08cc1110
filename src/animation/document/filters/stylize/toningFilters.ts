/*
 * Recolours the layer through lookup tables or channel slopes. Tritone and colour cycle first
 * reduce the picture to grey and then map it to colours; they and the ramp blend the result with
 * the base by `amount`. Solarize, white balance and curves change the channels directly, without
 * that blend.
 */
import type { EffectFilters } from '../EffectFilter';
import { filterBasePrologue, filterDesaturate, hexColorChannels, sampleUnitInterval } from '../filterBlocks';
import { drawnImage } from '../generated/regionImage';
import { isZero } from '../isZero';
import { gradientRampPaint } from './gradientRampPaint';
import { monotoneCurveTable } from './monotoneCurveTable';
import { channelTables, mixWithBase, svg } from './stylizeMarkup';

/** Effects that give the layer other colours. */
export const toningFilters = {
  tritone: {
    isNeutral: isZero('amount'),
    primitives({ numbers, colors }) {
      const tones = [colors.dark, colors.mid, colors.light].map(hexColorChannels);
      const toned = channelTables((channel) => tones.map((tone) => tone[channel]));
      return filterBasePrologue + filterDesaturate + toned + mixWithBase(numbers.amount / 100);
    },
  },
  'color-cycle': {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, phase, cycles } }) {
      const turn = phase / 360;
      // The channels follow one cosine, a third of a turn apart. At x = 0 and phase 0 red is 1,
      // green and blue 0.25; phase 360 looks like phase 0.
      const toned = channelTables((channel) =>
        sampleUnitInterval(129, (x) => 0.5 + 0.5 * Math.cos(2 * Math.PI * (x * cycles - channel / 3 + turn))),
      );
      return filterBasePrologue + filterDesaturate + toned + mixWithBase(amount / 100);
    },
  },
  'gradient-ramp': {
    isNeutral: isZero('amount'),
    primitives(values, region, id) {
      const ramp = drawnImage(region, gradientRampPaint(values, region, id));
      return filterBasePrologue + ramp + mixWithBase(values.numbers.amount / 100);
    },
  },
  solarize: {
    isNeutral: isZero('amount'),
    primitives({ numbers }) {
      const threshold = numbers.threshold / 100;
      // Scaled so that white ends at 1 - amount whatever the threshold. Threshold 0.5 and amount 1
      // give a fall of 2: 0.75 becomes 0.25 and 1 becomes 0.
      const fall = numbers.amount / 100 / (1 - threshold);
      const table = sampleUnitInterval(101, (x) => x - Math.max(0, x - threshold) * fall);
      return channelTables(() => table);
    },
  },
  'white-balance': {
    isNeutral: isZero('temperature', 'tint'),
    primitives({ numbers }) {
      // Slopes are powers of two, so zero leaves a channel alone. Temperature 100 with no tint
      // gives red 1.41, green 1 and blue 0.71.
      const warmth = numbers.temperature / 200;
      const purple = numbers.tint / 300;
      const functions = [
        svg`<feFuncR type="linear" slope="${2 ** (warmth + purple)}"/>`,
        svg`<feFuncG type="linear" slope="${2 ** -purple}"/>`,
        svg`<feFuncB type="linear" slope="${2 ** (purple - warmth)}"/>`,
      ];
      return `<feComponentTransfer>${functions.join('')}</feComponentTransfer>`;
    },
  },
  curves: {
    // These values lie on the diagonal, where the curve's equal rises and tangents return the
    // input unchanged.
    isNeutral: ({ numbers }) => numbers.shadows === 25 && numbers.midtones === 50 && numbers.highlights === 75,
    primitives({ numbers: { shadows, midtones, highlights } }) {
      const table = monotoneCurveTable(0, shadows / 100, midtones / 100, highlights / 100, 1);
      return channelTables(() => table);
    },
  },
} satisfies Partial<EffectFilters>;
