import type { EffectFilters } from './EffectFilter';
import { detailFilters } from './stylize/detailFilters';
import { glitch } from './stylize/glitch';
import { keyFilters } from './stylize/keyFilters';
import { toningFilters } from './stylize/toningFilters';
import { transitionFilters } from './stylize/transitionFilters';

/** Toning, details, keys, transitions and the glitch. */
export const stylizeFilters = {
  ...toningFilters,
  ...detailFilters,
  ...keyFilters,
  ...transitionFilters,
  glitch,
} satisfies Partial<EffectFilters>;
