/*
 * Hides the layer as `progress` grows: the wipes give gradient stops to `wipeMask`, and dissolve
 * thresholds noise with `keyCoverage`.
 */
import type { EffectFilters } from '../EffectFilter';
import { isZero } from '../isZero';
import { keyCoverage } from './keyCoverage';
import { svg } from './stylizeMarkup';
import { wipeMask } from './wipeMask';

/** Effects that hide the whole layer little by little. */
export const transitionFilters = {
  'linear-wipe': {
    isNeutral: isZero('progress'),
    mask: (values, region, id) =>
      wipeMask(values, region, id, (progress, feather) => {
        // Leaves room for the feather: progress 0.5 and feather 0.2 fade from 0.4 to 0.6.
        const hidden = (1 - feather) * progress;
        return [
          [hidden, 0],
          [hidden + feather, 1],
        ];
      }),
  },
  'barn-doors': {
    isNeutral: isZero('progress'),
    mask: (values, region, id) =>
      wipeMask(values, region, id, (progress, feather) => {
        const hidden = 0.5 * progress;
        // Once the feathers would overlap, one peak replaces the open middle. Progress 0.9 and
        // feather 0.2 give 0.05 / 0.2 = 0.25 there.
        const doorsMeet = hidden + feather > 0.5;
        return doorsMeet
          ? [
              [hidden, 0],
              [0.5, (0.5 - hidden) / feather],
              [1 - hidden, 0],
            ]
          : [
              [hidden, 0],
              [hidden + feather, 1],
              [1 - hidden - feather, 1],
              [1 - hidden, 0],
            ];
      }),
  },
  dissolve: {
    isNeutral: isZero('progress'),
    primitives({ numbers: { progress, size, seed, softness } }) {
      const fade = softness / 100;
      const noise = svg`<feTurbulence type="fractalNoise" baseFrequency="${0.5 / size}" seed="${Math.round(seed)}" numOctaves="2"/>`;
      // The threshold runs from -fade to 1, so progress 0 hides nothing and 100 hides everything;
      // halfway with fade 0.2 it is 0.4.
      return noise + keyCoverage([1, 0, 0], (progress / 100) * (1 + fade) - fade, fade, 1);
    },
  },
} satisfies Partial<EffectFilters>;
