import type { EffectFilters } from './EffectFilter';
import { directionalSmear } from './light/directionalSmear';
import { lightGlowPrimitives } from './light/lightGlow';

/** The glow of bright parts and the blur along one direction. */
export const lightFilters = {
  'light-glow': {
    damagedColor: '#64b5ff',
    isNeutral: ({ numbers: { intensity, threshold } }) => intensity === 0 || threshold === 100,
    expandMargin: ({ numbers: { radius } }) => 4 * radius,
    primitives: lightGlowPrimitives,
  },
  'directional-smear': directionalSmear,
} satisfies Partial<EffectFilters>;
