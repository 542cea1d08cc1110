import type { EffectFilters } from './EffectFilter';
import { gradientFilters } from './generated/gradientFilters';
import { mosaic } from './generated/mosaic';
import { patternFilters } from './generated/patternFilters';
import { transitionMasks } from './generated/transitionMasks';
import { waveWarp } from './generated/waveWarp';

/** The extended effects that draw something of their own: a picture that their filter uses, or a mask. */
export const generatedFilters = {
  ...patternFilters,
  ...gradientFilters,
  ...transitionMasks,
  mosaic,
  'wave-warp': waveWarp,
} satisfies Partial<EffectFilters>;
