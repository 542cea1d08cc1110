/*
 * Turns correction settings into component transfers and colour matrices, written as filter
 * markup. Levels and exposure chain transfers, each fed by the one before, so their order is part
 * of the result. The channel mixer needs a single matrix, and colour balance hands over to its own
 * module. Each entry also tells when its settings change nothing.
 */
import { colorBalancePrimitives } from './colorCorrection/colorBalance';
import { colorCorrectionMatrix, filterRgbTransferWithAlpha } from './colorCorrection/colorCorrectionBlocks';
import type { EffectFilters, EffectValues } from './EffectFilter';
import { filterMarkup } from './filterBlocks';

const svg = filterMarkup(7);

/** Levels, exposure, channel mixer and colour balance. */
export const colorCorrectionFilters = {
  levels: {
    isNeutral: ({ numbers: { inputBlack, inputWhite, gamma, outputBlack, outputWhite } }) =>
      inputBlack === 0 && inputWhite === 255 && gamma === 1 && outputBlack === 0 && outputWhite === 255,
    primitives: ({ numbers: { inputBlack, inputWhite, gamma, outputBlack, outputWhite } }) => {
      const range = atLeastOneLevel(inputWhite - inputBlack);
      const output = (outputWhite - outputBlack) / 255;
      // Input is stretched first, then bent, then fitted to the output range. Input points 51 and
      // 204 give a range of 153, hence slope 1.667 and intercept -0.333, which takes 0.2 to 0 and
      // 0.8 to 1. Each transfer holds its result within 0 to 1, so the gamma step gets no negative
      // base.
      return (
        filterRgbTransferWithAlpha(svg`type="linear" slope="${255 / range}" intercept="${-inputBlack / range}"`) +
        filterRgbTransferWithAlpha(svg`type="gamma" amplitude="1" exponent="${1 / gamma}" offset="0"`) +
        filterRgbTransferWithAlpha(svg`type="linear" slope="${output}" intercept="${outputBlack / 255}"`)
      );
    },
  },
  exposure: {
    isNeutral: ({ numbers: { exposure, offset, gamma } }) => exposure === 0 && offset === 0 && gamma === 1,
    // One step of exposure doubles the light, which holds only for linear values, hence
    // `linearRGB`.
    primitives: ({ numbers: { exposure, offset, gamma } }) =>
      filterRgbTransferWithAlpha(svg`type="linear" slope="${2 ** exposure}" intercept="${offset}"`, 'linearRGB') +
      filterRgbTransferWithAlpha(svg`type="gamma" amplitude="1" exponent="${1 / gamma}" offset="0"`, 'linearRGB'),
  },
  'channel-mixer': {
    // In rows of five, the places 0, 6 and 12 are each output's own channel: 100 there and 0
    // elsewhere is the identity.
    isNeutral: (values) => mixerRows(values).every((value, k) => value === (k % 6 === 0 ? 100 : 0)),
    primitives: (values) => {
      const rows = mixerRows(values).map((value) => value / 100);
      // The added fourth row passes alpha through.
      return colorCorrectionMatrix([...rows, 0, 0, 0, 1, 0]);
    },
  },
  'color-balance': {
    isNeutral: ({ numbers }) => Object.values(numbers).every((value) => value === 0),
    primitives: colorBalancePrimitives,
  },
} satisfies Partial<EffectFilters>;

/** Input points that meet or cross keep a range to divide by. */
function atLeastOneLevel(range: number): number {
  // Crossed points keep their negative range, which inverts the picture. Equal points give 1, and
  // -0.4 becomes -1.
  if (Math.abs(range) >= 1) return range;
  return range < 0 ? -1 : 1;
}

/** The first three rows of the mixer's colour matrix, in percent. */
function mixerRows({ numbers }: EffectValues<'channel-mixer'>): number[] {
  return (['red', 'green', 'blue'] as const).flatMap((output) => [
    numbers[`${output}Red` as const],
    numbers[`${output}Green` as const],
    numbers[`${output}Blue` as const],
    0,
    numbers[`${output}Constant` as const],
  ]);
}
