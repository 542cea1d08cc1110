import type { EffectFilter } from './EffectFilter';
import { detailFilters } from './stylize/detailFilters';
import { glitch } from './stylize/glitch';
import { keyFilters } from './stylize/keyFilters';
import { toningFilters } from './stylize/toningFilters';
import { transitionFilters } from './stylize/transitionFilters';

/** Toning, details, keys, transitions and the glitch. */
export const stylizeFilters: Record<string, EffectFilter> = {
  ...toningFilters,
  ...detailFilters,
  ...keyFilters,
  ...transitionFilters,
  glitch,
};
