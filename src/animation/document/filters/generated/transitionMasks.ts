/*
 * Builds the masks by which a layer disappears as progress goes from 0 to 100. `transition`
 * handles both ends, so the mask functions only see what lies between, except that the radial wipe
 * sets its own neutral limit. White paint keeps the layer visible, while black or unpainted parts
 * hide it.
 */
import { clamp } from '#basics';
import type { EffectFilters, EffectValues, FilterRegion } from '../EffectFilter';
import { boxOf, svg } from '../extended/extendedMarkup';
import { isZero } from '../isZero';
import { boundsCenter, paintedMask, regionMask } from '../regionMask';
import { unitVector } from '../unitVector';

/** Transitions that hide the layer by a mask of their own. */
export const transitionMasks = {
  'venetian-blinds': transition(({ numbers: { progress, angle, width } }, region, id) => {
    const slat = Math.max(4, width);
    // The white strip is the part of each slat that still shows: a slat of 20 at 25 % leaves 15.
    const open = slat * (1 - progress / 100);
    const place = svg`width="${slat}" height="${slat}" patternUnits="userSpaceOnUse"`;
    const turn = svg`patternTransform="rotate(${[angle, ...boundsCenter(region)]})"`;
    const opening = svg`<rect x="0" y="0" width="${open}" height="${slat}" fill="#ffffff"/>`;
    const pattern = `<pattern id="${id}-vb" ${place} ${turn}>${opening}</pattern>`;
    return pattern + paintedMask(id, boxOf(region), `url(#${id}-vb)`);
  }),
  'radial-wipe': {
    ...transition<EffectValues<'radial-wipe'>>(({ numbers: { progress, startAngle, reverse } }, region, id) => {
      const center = boundsCenter(region);
      // Longer than the region's diagonal, so the arc passes outside the corners and only the two
      // straight edges of the sector cut the layer.
      const radius = Math.hypot(region.width, region.height) + 8;
      const hidden = 3.6 * progress;
      // Taking off 90 degrees puts a start angle of 0 at the top. The path draws the visible
      // sector, so the forward wipe begins it after the hidden part: at 25 % it runs from 0 to 270
      // degrees, hiding the quarter from top to right. In reverse it runs from -90 to 180, hiding
      // the quarter from left to top.
      const from = startAngle - 90 + (Math.round(reverse) === 1 ? 0 : hidden);
      const [start, end] = [from, from + 360 - hidden].map((angle) =>
        unitVector(angle).map((part, axis) => center[axis] + radius * part),
      );
      // Two arcs of this radius join the same points clockwise or not, short or long. The
      // large-arc flag must be 1 while more than half a turn is visible, and the sweep flag 1
      // keeps the arc clockwise.
      const arc = [radius, radius, 0, hidden < 180 ? 1 : 0, 1, ...end];
      return regionMask(id, boxOf(region), svg`<path fill="#ffffff" d="M ${center} L ${start} A ${arc} Z"/>`);
    }),
    /** Any closer to the full circle the arc would end where it begins, and the whole layer would vanish. */
    isNeutral: ({ numbers }) => numbers.progress < 0.0001,
  },
  'iris-wipe': transition(({ numbers: { progress, feather, invert } }, region, id) => {
    const [centerX, centerY] = boundsCenter(region);
    const radius = Math.max(1, Math.hypot(region.boundsWidth / 2, region.boundsHeight / 2) + region.margin);
    const place = svg`gradientUnits="userSpaceOnUse" cx="${centerX}" cy="${centerY}" r="${radius}"`;
    const fade = 0.45 * clamp(feather / 100, 0, 1);
    const stops = Math.round(invert) === 1 ? openingHole(progress / 100, fade) : closingDisc(progress / 100, fade);
    const gradient = `<radialGradient id="${id}-iris" ${place}>${stops}</radialGradient>`;
    return gradient + paintedMask(id, boxOf(region), `url(#${id}-iris)`);
  }),
} satisfies Partial<EffectFilters>;

/** Each transition leaves the layer alone at 0 % and hides all of it at 100 %; `mask` is for what lies between. */
function transition<Values extends { numbers: { progress: number } }>(
  mask: (values: Values, region: FilterRegion, id: string) => string,
) {
  return {
    isNeutral: isZero('progress'),
    // From 100 % on plain black hides everything, so the masks needn't cope with an empty sector
    // or a strip of negative width.
    mask: (values: Values, region: FilterRegion, id: string) =>
      values.numbers.progress >= 100 ? paintedMask(id, boxOf(region), '#000000') : mask(values, region, id),
  };
}

function openingHole(progress: number, fade: number): string {
  // Transparent up to `inner`, then rising to white over `fade`. Progress 0.5 with a fade of 0.2
  // gives 0.4 and 0.6, so the middle of the soft edge lies halfway.
  const inner = clamp(progress * (1 + fade) - fade, 0, 1);
  return whiteStop(inner, 0) + whiteStop(clamp(inner + fade, inner, 1), 1);
}

function closingDisc(progress: number, fade: number): string {
  // The mirror case, white inside and transparent outside: progress 0.5 with a fade of 0.2 again
  // puts the edge between 0.4 and 0.6. The clamp below keeps the first stop from passing the
  // second.
  const outer = clamp((1 - progress) * (1 + fade), 0.0001, 1);
  return whiteStop(clamp(outer - fade, 0, outer), 1) + whiteStop(outer, 0);
}

function whiteStop(offset: number, opacity: number): string {
  return svg`<stop offset="${offset}" stop-color="#ffffff" stop-opacity="${opacity}"/>`;
}
