import type { EffectFilters } from './EffectFilter';
import { extendedBlurFilters } from './extended/extendedBlurFilters';
import { extendedColorFilters } from './extended/extendedColorFilters';
import { extendedDistortionFilters } from './extended/extendedDistortionFilters';
import { extendedEdgeFilters } from './extended/extendedEdgeFilters';
import { selectiveColorFilters } from './extended/selectiveColorFilters';

/** The extended effects that need nothing but filter primitives; `generatedFilters` holds the others. */
export const extendedFilters = {
  ...extendedBlurFilters,
  ...extendedColorFilters,
  ...selectiveColorFilters,
  ...extendedEdgeFilters,
  ...extendedDistortionFilters,
} satisfies Partial<EffectFilters>;
