/*
 * Writes the SVG filter primitives of the simple colour effects from their values at one time.
 * Most turn a percentage into a share and use it in a transfer function for the channels or in a
 * colour matrix; several of the matrices lie between two fixed ones. Duotone and threshold take
 * the colour out first, so that their tables are looked up by grey.
 */
import type { EffectFilters } from '../EffectFilter';
import {
  filterChannelTables,
  filterDesaturate,
  filterMarkup,
  filterRgbTransfer,
  hexColorChannels,
  sampleUnitInterval,
} from '../filterBlocks';
import { filterColorMatrix } from './baseBlocks';

const svg = filterMarkup(5);

/** The effects that change each pixel's colour by itself; none needs any room around the layer. */
export const baseColorFilters = {
  brightness: {
    // An amount of 20 adds 0.2 to each channel; 0 changes nothing.
    primitives: ({ numbers: { amount } }) =>
      filterRgbTransfer(svg`type="linear" slope="1" intercept="${amount / 100}"`),
  },
  contrast: {
    // The intercept keeps middle grey in place: at 150 the slope is 1.5 and the intercept -0.25,
    // so 0.5 stays 0.5.
    primitives: ({ numbers: { amount } }) =>
      filterRgbTransfer(svg`type="linear" slope="${amount / 100}" intercept="${(1 - amount / 100) / 2}"`),
  },
  saturation: {
    // 0 gives grey, 100 the colours as they are, and more goes past them: at 150 red's share of
    // itself is 0.213 + 1.5 × 0.787 = 1.3935.
    primitives: ({ numbers: { amount } }) => filterColorMatrix(matrixBetween(greyMatrix, identityMatrix, amount / 100)),
  },
  hue: {
    primitives: ({ numbers: { angle } }) => svg`<feColorMatrix type="hueRotate" values="${angle}"/>`,
  },
  grayscale: {
    primitives: ({ numbers: { amount } }) => svg`<feColorMatrix type="saturate" values="${1 - amount / 100}"/>`,
  },
  sepia: {
    primitives: ({ numbers: { amount } }) =>
      filterColorMatrix(matrixBetween(identityMatrix, sepiaMatrix, amount / 100)),
  },
  invert: {
    // The table runs from black's new value to white's: 0 and 1 at 0, both 0.5 at 50, which is
    // flat grey, and 1 and 0 at 100.
    primitives: ({ numbers: { amount } }) =>
      filterRgbTransfer(svg`type="table" tableValues="${[amount / 100, 1 - amount / 100]}"`),
  },
  tint: {
    primitives: ({ numbers: { amount }, colors: { color } }) => {
      const [red, green, blue] = hexColorChannels(color);
      // The colour stands in the constant column, so the pixel's own colour no longer counts; the
      // last row keeps its alpha.
      const fill = [0, 0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, 0, 0, 0, 1, 0];
      return filterColorMatrix(matrixBetween(identityMatrix, fill, amount / 100));
    },
  },
  duotone: {
    primitives: ({ colors }) => {
      const [dark, light] = [hexColorChannels(colors.dark), hexColorChannels(colors.light)];
      // Each channel gets a table of its own, from its value in the dark colour to that in the
      // light one.
      const [red, green, blue] = dark.map((value, channel) => [value, light[channel]]);
      return filterDesaturate + filterChannelTables(red, green, blue, 5);
    },
  },
  posterize: {
    primitives: ({ numbers: { levels } }) => {
      // Between keys `levels` may be a fraction, but a table needs a whole number of entries: 3.6
      // gives 4.
      const steps = sampleUnitInterval(Math.round(levels), (step) => step);
      return filterRgbTransfer(svg`type="discrete" tableValues="${steps}"`);
    },
  },
  threshold: {
    primitives: ({ numbers: { level } }) => {
      // A grey equal to the level already becomes white, so at level 0 everything does.
      const steps = sampleUnitInterval(101, (grey) => (grey < level / 100 ? 0 : 1));
      return filterDesaturate + filterRgbTransfer(svg`type="discrete" tableValues="${steps}"`);
    },
  },
} satisfies Partial<EffectFilters>;

/** The colour matrix at `share` on the way from one to the other; above 1 it goes on. */
function matrixBetween(from: readonly number[], to: readonly number[], share: number): number[] {
  return from.map((value, k) => value + share * (to[k] - value));
}

const identityMatrix = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0];

/**
 * The shares add up to 1, so greys and white keep their brightness.
 */
const greyRow = [0.213, 0.715, 0.072, 0, 0];
const greyMatrix = [...greyRow, ...greyRow, ...greyRow, 0, 0, 0, 1, 0];

/**
 * The rows for red and green add up to more than 1 and blue's to 0.937, so white becomes slightly
 * yellow.
 */
const sepiaMatrix = [
  [0.393, 0.769, 0.189, 0, 0],
  [0.349, 0.686, 0.168, 0, 0],
  [0.272, 0.534, 0.131, 0, 0],
  [0, 0, 0, 1, 0],
].flat();
