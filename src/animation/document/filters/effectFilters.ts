import { baseFilters } from './baseFilters';
import { colorCorrectionFilters } from './colorCorrectionFilters';
import type { EffectFilter, EffectFilters } from './EffectFilter';
import { extendedFilters } from './extendedFilters';
import { generatedFilters } from './generatedFilters';
import { lightFilters } from './lightFilters';
import { stylizeFilters } from './stylizeFilters';

/** How each effect type of the catalogue is drawn. */
export const effectFilters: Record<string, EffectFilter> = {
  ...baseFilters,
  ...colorCorrectionFilters,
  ...lightFilters,
  ...stylizeFilters,
  ...extendedFilters,
  ...generatedFilters,
} satisfies EffectFilters;
