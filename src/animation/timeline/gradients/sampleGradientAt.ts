/*
 * Finds the colour and opacity of a gradient at one offset by mixing the two stops around it
 * channel by channel, with an opaque default where there are no stops.
 */
import type { GradientStop, LayerGradient } from '#animation/document';
import { clamp, hexByte } from '#basics';
import { defaultColor, normalizeHexColor } from '#platform';
import { colorAlpha } from './colorAlpha';

/** The stop that shows at `offset` what the gradient shows there anyway. */
export function sampleGradientAt({ stops }: LayerGradient, offset: number): GradientStop {
  const place = Number.isFinite(offset) ? clamp(offset, 0, 1) : 0;
  if (!stops.length) return { offset: place, color: defaultColor, opacity: 1 };
  // Of several stops at the same offset the last one counts, so a hard edge already shows its
  // later colour.
  const lower = stops.findLast((stop) => stop.offset <= place) ?? stops[0];
  const upper = stops.find((stop) => stop.offset > place) ?? stops[stops.length - 1];
  const gap = upper.offset - lower.offset;
  // Before the first stop and after the last both ends are the same stop, so the gap is 0. Between
  // stops at 0.2 and 0.6, place 0.3 gives 0.25.
  const share = gap > 0 ? clamp((place - lower.offset) / gap, 0, 1) : 0;
  const between = (from: number, to: number) => from + (to - from) * share;
  const upperChannels = channelsOf(upper);
  return {
    offset: place,
    color: `#${channelsOf(lower)
      .map((channel, k) => hexByte(between(channel, upperChannels[k])))
      .join('')}`,
    opacity: between(stopOpacity(lower), stopOpacity(upper)),
  };
}

/** How opaque a stop is, with the alpha that its colour may have. */
export function stopOpacity({ opacity, color }: GradientStop): number {
  return clamp(opacity, 0, 1) * colorAlpha(color);
}

function channelsOf({ color }: GradientStop): number[] {
  const hex = normalizeHexColor(color);
  return [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16));
}
