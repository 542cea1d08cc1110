/*
 * Draws a rectangle as large as the region, filled with a linear or radial gradient between two
 * colours. The ids derive from `id`, which ties the paint to its rectangle.
 */
import type { EffectValues, FilterRegion } from '../EffectFilter';
import { svg } from './stylizeMarkup';

/** The picture of a gradient ramp; its points are measured from the top left corner of the layer's bounds. */
export function gradientRampPaint(
  { numbers, colors }: EffectValues<'gradient-ramp'>,
  region: FilterRegion,
  id: string,
): string {
  const { margin, width, height } = region;
  // The picture begins at the region's corner, outside the bounds by `margin`: with margin 20, a
  // point at 0 lands at 20.
  const [x1, y1, x2, y2] = [numbers.x1, numbers.y1, numbers.x2, numbers.y2].map((place) => place + margin);
  const units = `id="${id}-paint" gradientUnits="userSpaceOnUse"`;
  const stops = `<stop offset="0" stop-color="${colors.color1}"/><stop offset="1" stop-color="${colors.color2}"/>`;
  // Points 3 and 4 apart give radius 5; the minimum keeps it above zero when both coincide.
  const radius = Math.max(0.001, Math.hypot(x2 - x1, y2 - y1));
  const isRadial = Math.round(numbers.shape) === 2;
  const gradient = isRadial
    ? svg`<radialGradient ${units} cx="${x1}" cy="${y1}" r="${radius}">${stops}</radialGradient>`
    : svg`<linearGradient ${units} x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops}</linearGradient>`;
  return gradient + svg`<rect id="${id}-ramp" width="${width}" height="${height}" fill="url(#${id}-paint)"/>`;
}
