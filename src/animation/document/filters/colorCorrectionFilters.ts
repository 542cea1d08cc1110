import { colorBalancePrimitives } from './colorCorrection/colorBalance';
import { colorCorrectionMatrix, filterRgbTransferWithAlpha } from './colorCorrection/colorCorrectionBlocks';
import type { EffectFilter, EffectValues } from './EffectFilter';
import { filterMarkup } from './filterBlocks';

const svg = filterMarkup(7);

/** Levels, exposure, channel mixer and colour balance. */
export const colorCorrectionFilters: Record<string, EffectFilter> = {
  levels: {
    isNeutral: hasValues({ inputBlack: 0, inputWhite: 255, gamma: 1, outputBlack: 0, outputWhite: 255 }),
    primitives: ({ numbers: { inputBlack, inputWhite, gamma, outputBlack, outputWhite } }) => {
      const range = atLeastOneLevel(inputWhite - inputBlack);
      const output = (outputWhite - outputBlack) / 255;
      return (
        filterRgbTransferWithAlpha(svg`type="linear" slope="${255 / range}" intercept="${-inputBlack / range}"`) +
        filterRgbTransferWithAlpha(svg`type="gamma" amplitude="1" exponent="${1 / gamma}" offset="0"`) +
        filterRgbTransferWithAlpha(svg`type="linear" slope="${output}" intercept="${outputBlack / 255}"`)
      );
    },
  },
  exposure: {
    isNeutral: hasValues({ exposure: 0, offset: 0, gamma: 1 }),
    primitives: ({ numbers: { exposure, offset, gamma } }) =>
      filterRgbTransferWithAlpha(svg`type="linear" slope="${2 ** exposure}" intercept="${offset}"`, 'linearRGB') +
      filterRgbTransferWithAlpha(svg`type="gamma" amplitude="1" exponent="${1 / gamma}" offset="0"`, 'linearRGB'),
  },
  'channel-mixer': {
    isNeutral: ({ numbers }) => mixerRows(numbers).every((value, k) => value === (k % 6 === 0 ? 100 : 0)),
    primitives: ({ numbers }) => {
      const rows = mixerRows(numbers).map((value) => value / 100);
      return colorCorrectionMatrix([...rows, 0, 0, 0, 1, 0]);
    },
  },
  'color-balance': {
    isNeutral: ({ numbers }) => Object.values(numbers).every((value) => value === 0),
    primitives: colorBalancePrimitives,
  },
};

function hasValues(neutral: Record<string, number>): (values: EffectValues) => boolean {
  return ({ numbers }) => Object.entries(neutral).every(([key, value]) => numbers[key] === value);
}

/** Input points that meet or cross keep a range to divide by. */
function atLeastOneLevel(range: number): number {
  if (Math.abs(range) >= 1) return range;
  return range < 0 ? -1 : 1;
}

/** The first three rows of the mixer's colour matrix, in percent. */
function mixerRows(numbers: Record<string, number>): number[] {
  return ['red', 'green', 'blue'].flatMap((output) => [
    numbers[`${output}Red`],
    numbers[`${output}Green`],
    numbers[`${output}Blue`],
    0,
    numbers[`${output}Constant`],
  ]);
}
