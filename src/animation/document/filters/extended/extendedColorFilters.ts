/*
 * Turns colour settings into matrices and lookup tables, written as filter markup. Simple changes
 * need one matrix; the others name the layer's colours `base` first, compute a changed version and
 * then mix it with `base` or finish with a shared epilogue. The prologue therefore has to come
 * before whatever refers to `base`. Amounts arrive in percent and are divided by 100 before use.
 */
import { clamp } from '#basics';
import type { EffectFilters } from '../EffectFilter';
import {
  filterAlphaEpilogue,
  filterBasePrologue,
  filterDesaturate,
  hexColorChannels,
  rgbFunctions,
  sampleUnitIntervalClamped,
} from '../filterBlocks';
import { isZero } from '../isZero';
import { channelTables, mixWithBase, svg } from './extendedMarkup';
import { hslAdjustPrimitives } from './hslAdjustPrimitives';

const hslAdjustment: EffectFilters['hue-saturation'] = {
  isNeutral: isZero('hue', 'saturation', 'lightness'),
  primitives: ({ numbers: { hue, saturation, lightness } }) => hslAdjustPrimitives(hue, saturation, lightness),
};

/** Effects that change all colours of the layer by one rule. */
export const extendedColorFilters = {
  'hue-saturation': hslAdjustment,
  'color-balance-hls': hslAdjustment,
  vibrance: {
    isNeutral: isZero('vibrance', 'saturation'),
    primitives({ numbers: { vibrance, saturation } }) {
      // Vibrance counts three quarters as much as saturation: 40 and 20 give 1 + 0.5 = 1.5. The
      // lower limit of 0 is grey.
      const factor = clamp(1 + (0.75 * vibrance + saturation) / 100, 0, 3);
      const saturate = svg`<feColorMatrix type="saturate" values="${factor}"/>`;
      if (vibrance === 0) return saturate;
      const bend = 0.08 * (vibrance / 100);
      // The sine leaves black, middle and white in place. At full vibrance it lifts 0.25 to 0.33
      // and lowers 0.75 to 0.67.
      const table = sampleUnitIntervalClamped(33, (x) => x + bend * Math.sin(2 * Math.PI * x));
      return saturate + channelTables(() => table);
    },
  },
  'black-and-white': {
    primitives({ numbers, colors }) {
      const weights = [numbers.reds / 100, numbers.greens / 100, numbers.blues / 100];
      const total = weights.reduce((sum, weight) => sum + Math.abs(weight), 0);
      // Dividing by the sum of the absolute weights makes three equal ones a third each. If all
      // are 0, dividing by 1 yields black instead of NaN.
      const row = [...weights.map((weight) => weight / (total > 0.001 ? total : 1)), 0, 0];
      const gray = svg`<feColorMatrix type="matrix" values="${[...row, ...row, ...row]} 0 0 0 1 0"/>`;
      if (numbers.tint <= 0) return gray;
      const tint = numbers.tint / 100;
      const light = hexColorChannels(colors.tintColor);
      // Black stays black, and only the light end moves towards the tint: half a tint with a
      // channel of 0.2 ends at 0.6.
      const tinted = channelTables((channel) => [0, 1 - tint + light[channel] * tint]);
      return filterBasePrologue + gray + tinted + filterAlphaEpilogue;
    },
  },
  'photo-filter': {
    isNeutral: isZero('density'),
    primitives({ numbers, colors }) {
      const density = numbers.density / 100;
      // Each channel is multiplied as if seen through glass: density 25 % and a glass value of 0.4
      // leave 0.85.
      const [red, green, blue] = hexColorChannels(colors.color).map((glass) => 1 - density + glass * density);
      const matrix = svg`${red} 0 0 0 0 0 ${green} 0 0 0 0 0 ${blue} 0 0 0 0 0 1 0`;
      return `${filterBasePrologue}<feColorMatrix in="base" type="matrix" values="${matrix}"/>${filterAlphaEpilogue}`;
    },
  },
  colorama: {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, phase, cycles }, colors: { c1, c2, c3, c4 } }) {
      const wheel = [c1, c2, c3, c4].map(hexColorChannels);
      const start = fraction(phase / 360);
      const toned = channelTables((channel) =>
        sampleUnitIntervalClamped(129, (x) => {
          // The place runs from 0 to just below 4, so `from` is a valid index. Brightness 0.3 in
          // one cycle gives 1.2: four fifths of the second colour and one fifth of the third.
          const place = fraction(x * cycles + start) * 4;
          const from = Math.floor(place);
          const share = place - from;
          // The remainder leads from the fourth colour back to the first, which closes the wheel.
          return wheel[from][channel] * (1 - share) + wheel[(from + 1) % 4][channel] * share;
        }),
      );
      return filterBasePrologue + filterDesaturate + toned + mixWithBase(amount / 100);
    },
  },
  'auto-contrast': {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, blackClip, whiteClip } }) {
      const black = clamp(blackClip / 100, 0, 0.45);
      // White stays at least 0.05 above black, so the slope can't exceed 20. Clips of 10 and 10
      // give slope 1.25 and intercept -0.125.
      const white = clamp(1 - whiteClip / 100, black + 0.05, 1);
      const slope = 1 / (white - black);
      const stretch = rgbFunctions(svg`type="linear" slope="${slope}" intercept="${-black * slope}"`);
      const stretched = `<feComponentTransfer in="base">${stretch}</feComponentTransfer>`;
      return filterBasePrologue + stretched + mixWithBase(amount / 100);
    },
  },
  'shift-channels': {
    isNeutral: ({ numbers }) => sourceChannels(numbers).join() === '1,2,3,4',
    primitives({ numbers }) {
      // Source 3 makes the row 0 0 1 0 0. A number outside 1 to 4 matches no input and leaves the
      // channel at 0.
      const rows = sourceChannels(numbers).map((source) => [
        ...[1, 2, 3, 4].map((input) => Number(input === source)),
        0,
      ]);
      return svg`<feColorMatrix type="matrix" values="${rows.flat()}"/>`;
    },
  },
} satisfies Partial<EffectFilters>;

/** From which channel red, green, blue and alpha each come: 1 red, 2 green, 3 blue, 4 alpha. */
function sourceChannels({ red, green, blue, alpha }: Record<'red' | 'green' | 'blue' | 'alpha', number>): number[] {
  return [red, green, blue, alpha].map(Math.round);
}

/** What is left of a number without its whole turns, 0 to 1. */
function fraction(turns: number): number {
  // The second remainder is for negative turns: -0.25 becomes 0.75. The result never reaches 1.
  return ((turns % 1) + 1) % 1;
}
