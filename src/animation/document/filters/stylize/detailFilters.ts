/*
 * Builds SVG filter text for effects that blur, sharpen or trace the layer's edges. Each effect
 * starts from the prologue and adds steps in sequence, since a primitive without an input of its
 * own reads the result just before it, while named results such as `soft` must come before the
 * steps that read them.
 */
import type { EffectFilters, EffectValues } from '../EffectFilter';
import {
  edgeShare,
  filterAlphaEpilogue,
  filterBasePrologue,
  filterDesaturate,
  filterEdges,
  filterMerge,
  filterRgbTransfer,
  hexColorChannels,
} from '../filterBlocks';
import { isZero } from '../isZero';
import { unitVector } from '../unitVector';
import { channelTables, mixWithBase, svg } from './stylizeMarkup';

/** Effects that work on the layer's edges and fine parts. */
export const detailFilters = {
  'soft-focus': {
    isNeutral: isZero('amount'),
    workingMargin: blurReach,
    primitives: ({ numbers: { amount, radius } }) =>
      filterBasePrologue +
      svg`<feGaussianBlur stdDeviation="${radius}"/><feBlend in2="base" mode="screen"/>` +
      mixWithBase(amount / 100),
  },
  'unsharp-mask': {
    isNeutral: ({ numbers }) => numbers.amount === 0 || numbers.radius === 0,
    workingMargin: blurReach,
    primitives({ numbers }) {
      const amount = numbers.amount / 100;
      const blur = svg`<feGaussianBlur stdDeviation="${numbers.radius}"/>`;
      // The blur is the first input and `base` the second, so this gives (1 + amount) * base -
      // amount * blur. With amount 0.5, base 0.8 and blur 0.6 the result is 1.2 - 0.3 = 0.9; where
      // the blur equals the base, nothing changes.
      const difference = svg`<feComposite in2="base" operator="arithmetic" k2="${-amount}" k3="${1 + amount}"/>`;
      return filterBasePrologue + blur + difference + filterAlphaEpilogue;
    },
  },
  'find-edges': {
    isNeutral: isZero('amount'),
    workingMargin: ({ numbers }) => numbers.radius,
    seesPixel: true,
    primitives({ numbers: { amount, radius, contrast }, colors }, region) {
      const [paper, edge] = [colors.paper, colors.edge].map(hexColorChannels);
      // The share limits how far the strongest edge moves from paper to edge colour: paper 1, edge
      // 0 and share 0.5 end the table at 0.5.
      const share = edgeShare(radius, region);
      return (
        filterBasePrologue +
        filterEdges(radius, region, 6) +
        filterDesaturate +
        filterRgbTransfer(svg`type="linear" slope="${contrast / 100}"`) +
        channelTables((channel) => [paper[channel], paper[channel] + (edge[channel] - paper[channel]) * share]) +
        mixWithBase(amount / 100)
      );
    },
  },
  bevel: {
    isNeutral: ({ numbers }) => numbers.amount === 0 || numbers.depth === 0,
    // Room for the shifted copy plus the spread of its blur: depth 3 and softness 2 need 3 + 8 =
    // 11.
    workingMargin: ({ numbers }) => numbers.depth + 4 * numbers.softness,
    primitives: ({ numbers, colors }) =>
      filterBasePrologue +
      filterMerge(['SourceAlpha']) +
      svg`<feGaussianBlur stdDeviation="${numbers.softness}" result="soft"/>` +
      bevelSide('light', colors.light, numbers, -numbers.depth) +
      bevelSide('dark', colors.dark, numbers, numbers.depth) +
      filterMerge(['base', 'light', 'dark']) +
      filterAlphaEpilogue,
  },
} satisfies Partial<EffectFilters>;

function blurReach({ numbers }: EffectValues<'soft-focus'>): number {
  return 4 * numbers.radius;
}

/** The part of the soft outline that its copy, moved by `distance`, leaves bare. */
function bevelSide(
  result: string,
  color: string,
  { amount, angle }: Record<'amount' | 'angle', number>,
  distance: number,
): string {
  // Subtracting the shifted copy leaves a strip on the side it moved away from; negative results
  // clamp to 0. At angle 0 the light copy moves left, so light falls on the right edge and dark on
  // the left.
  const [x, y] = unitVector(angle);
  return (
    svg`<feOffset in="soft" dx="${distance * x}" dy="${distance * y}" result="shift"/>` +
    '<feComposite in="soft" in2="shift" operator="arithmetic" k2="1" k3="-1" result="edge"/>' +
    svg`<feFlood flood-color="${color}" flood-opacity="${amount / 100}"/>` +
    `<feComposite in2="edge" operator="in" result="${result}"/>`
  );
}
