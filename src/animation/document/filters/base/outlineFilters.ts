/*
 * Builds the SVG filter markup for effects that turn the layer's alpha into one coloured shape.
 * Each entry returns a string of primitives in which later ones pick up earlier results by name,
 * so their order matters. Halo, shadow and border go beneath the source graphic and ask for room
 * around the layer. The inner shadow goes over the artwork and is cut back to the source's alpha.
 */
import type { EffectFilters, EffectValues } from '../EffectFilter';
import { filterMarkup, filterMerge } from '../filterBlocks';
import { filterColoredMask, filterOpaqueArtwork } from './baseBlocks';

const svg = filterMarkup(5);

/** The effects that draw one colour along the layer's outline: halo, shadows and border. */
export const outlineFilters = {
  glow: {
    // Hardly anything of a Gaussian is left beyond three deviations, so a radius of 10 gets along
    // with 40 pixels.
    expandMargin: ({ numbers: { radius } }) => 4 * radius,
    primitives: ({ numbers: { radius, strength }, colors: { color } }) =>
      svg`<feGaussianBlur in="SourceAlpha" stdDeviation="${radius}" result="soft"/>` +
      svg`<feComponentTransfer in="soft" result="boost"><feFuncA type="linear" slope="${strength / 100}"/></feComponentTransfer>` +
      filterColoredMask(color, 1, 'boost', 'glow') +
      filterMerge(['glow', 'SourceGraphic']),
  },
  shadow: {
    expandMargin: shadowReach,
    primitives: ({ numbers: { x, y, radius, opacity }, colors: { color } }) =>
      svg`<feGaussianBlur in="SourceAlpha" stdDeviation="${radius}"/>` +
      svg`<feOffset dx="${x}" dy="${y}" result="shadowAlpha"/>` +
      filterColoredMask(color, opacity / 100, 'shadowAlpha', 'shadow') +
      filterMerge(['shadow', 'SourceGraphic']),
  },
  'inner-shadow': {
    // Without blur and shift the moved copy would equal the mask, and their difference would be
    // empty.
    isNeutral: ({ numbers: { x, y, radius, opacity } }) => opacity <= 0 || (radius <= 0 && x === 0 && y === 0),
    workingMargin: shadowReach,
    // Shade is the mask minus its blurred, moved copy: where the mask is 1 and the copy 0.3, 0.7
    // remains. Outside, the difference falls below 0 and is held there.
    primitives: ({ numbers: { x, y, radius, opacity }, colors: { color } }) =>
      filterMerge(['SourceAlpha'], 'sourceMask') +
      svg`<feGaussianBlur in="sourceMask" stdDeviation="${radius}"/>` +
      svg`<feOffset dx="${x}" dy="${y}" result="shifted"/>` +
      '<feComposite in="sourceMask" in2="shifted" operator="arithmetic" k2="1" k3="-1" result="inner"/>' +
      filterColoredMask(color, opacity / 100, 'inner', 'shade') +
      filterOpaqueArtwork +
      filterMerge(['opaqueArtwork', 'shade']) +
      '<feComposite in2="SourceAlpha" operator="in"/>',
  },
  outline: {
    isNeutral: ({ numbers: { width } }) => width <= 0,
    expandMargin: ({ numbers: { width } }) => width,
    // Subtracting the mask from its widened copy leaves only the ring, so the colour doesn't show
    // through translucent artwork.
    primitives: ({ numbers: { width }, colors: { color } }) =>
      filterMerge(['SourceAlpha'], 'sourceMask') +
      svg`<feMorphology in="sourceMask" operator="dilate" radius="${width}" result="expanded"/>` +
      '<feComposite in="expanded" in2="sourceMask" operator="arithmetic" k2="1" k3="-1" result="ring"/>' +
      filterColoredMask(color, 1, 'ring', 'border') +
      filterMerge(['border', 'SourceGraphic']),
  },
} satisfies Partial<EffectFilters>;

function shadowReach({ numbers: { x, y, radius } }: EffectValues<'shadow'>): number {
  // One reach serves all sides, so the larger shift counts: x -12, y 5 and radius 4 give 16 + 12 =
  // 28.
  return 4 * radius + Math.max(Math.abs(x), Math.abs(y));
}
