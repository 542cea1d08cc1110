/*
 * Gathers one record of effects by type name: two blurs written out here, the others spread in
 * from their own modules. Should two entries share a name, the later one would win.
 */
import { baseColorFilters } from './base/baseColorFilters';
import { chromatic } from './base/chromatic';
import { lightSweep } from './base/lightSweep';
import { outlineFilters } from './base/outlineFilters';
import { textureFilters } from './base/textureFilters';
import type { EffectFilters } from './EffectFilter';
import { filterMarkup } from './filterBlocks';

const svg = filterMarkup(5);

/** The blurs, shadows, colour changes and textures of the catalogue's first group. */
export const baseFilters = {
  blur: {
    expandMargin: ({ numbers: { radius } }) => 4 * radius,
    primitives: ({ numbers: { radius } }) => svg`<feGaussianBlur stdDeviation="${radius}"/>`,
  },
  'directional-blur': {
    // One margin serves both directions, so the larger deviation decides: 10 across and 3 down ask
    // for 40 pixels.
    expandMargin: ({ numbers: { horizontal, vertical } }) => 4 * Math.max(horizontal, vertical),
    primitives: ({ numbers: { horizontal, vertical } }) =>
      svg`<feGaussianBlur stdDeviation="${[horizontal, vertical]}"/>`,
  },
  ...outlineFilters,
  'light-sweep': lightSweep,
  ...baseColorFilters,
  ...textureFilters,
  chromatic,
} satisfies Partial<EffectFilters>;
