/*
 * Changes colours near a chosen one, or all except those. Each effect makes "base", derives a
 * changed version of it, and lets `colorMask` write a mask that cuts out the matching part. That
 * part is merged over the other version, and the layer's coverage is restored last.
 */
import type { EffectFilters } from '../EffectFilter';
import {
  filterAlphaEpilogue,
  filterBasePrologue,
  filterMerge,
  hexColorChannels,
  sampleUnitIntervalClamped,
} from '../filterBlocks';
import { isZero } from '../isZero';
import { channelTables, svg } from './extendedMarkup';

/** Effects that treat one colour of the layer apart from all others. */
export const selectiveColorFilters = {
  'leave-color': {
    isNeutral: isZero('amount'),
    primitives: ({ numbers, colors }) =>
      filterBasePrologue +
      svg`<feColorMatrix in="base" type="saturate" values="${1 - numbers.amount / 100}" result="desat"/>` +
      colorMask(colors.color, numbers, 'keepMask') +
      '<feComposite in="base" in2="keepMask" operator="in" result="keptColor"/>' +
      filterMerge(['desat', 'keptColor']) +
      filterAlphaEpilogue,
  },
  'change-color': {
    isNeutral: isZero('amount'),
    primitives({ numbers, colors }) {
      const from = hexColorChannels(colors.from);
      const to = hexColorChannels(colors.to);
      // The same difference is added to every pixel, so shades around the source colour stay
      // apart. Red going from 0.2 to 0.8 at amount 50 gains 0.3.
      const [red, green, blue] = to.map((value, channel) => ((value - from[channel]) * numbers.amount) / 100);
      const matrix = svg`1 0 0 0 ${red} 0 1 0 0 ${green} 0 0 1 0 ${blue} 0 0 0 1 0`;
      return (
        filterBasePrologue +
        `<feColorMatrix in="base" type="matrix" values="${matrix}" result="shifted"/>` +
        colorMask(colors.from, numbers, 'matchMask') +
        '<feComposite in="shifted" in2="matchMask" operator="in" result="recolored"/>' +
        filterMerge(['base', 'recolored']) +
        filterAlphaEpilogue
      );
    },
  },
} satisfies Partial<EffectFilters>;

/** Opaque where the layer's colour lies within the tolerance around `color`, and fading out over the softness beyond it. */
function colorMask(
  color: string,
  { tolerance, softness }: Record<'tolerance' | 'softness', number>,
  result: string,
): string {
  const wanted = hexColorChannels(color);
  // A softness of 0 still fades over one colour step, which keeps the slope finite.
  const fade = Math.max(softness / 100, 1 / 255);
  const slope = 1 / fade;
  // The tables hold each channel's distance from the wanted colour, and this row averages them.
  // With tolerance 20 and softness 10 the slope is 10 and the shift 3: a mean distance of 0.2
  // gives alpha 1, 0.25 gives 0.5, and 0.3 gives 0.
  const alphaRow = [-slope / 3, -slope / 3, -slope / 3, 0, (tolerance / 100 + fade) * slope];
  return (
    filterMerge(['base']) +
    channelTables((channel) => sampleUnitIntervalClamped(65, (x) => Math.abs(x - wanted[channel]))) +
    svg`<feColorMatrix type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 ${alphaRow}" result="${result}"/>`
  );
}
