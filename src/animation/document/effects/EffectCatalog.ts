import { baseEffects } from './catalog/baseEffects';
import { colorCorrectionEffects } from './catalog/colorCorrectionEffects';
import { extendedEffects } from './catalog/extendedEffects';
import { furtherEffects } from './catalog/furtherEffects';
import { glowAndSmearEffects } from './catalog/glowAndSmearEffects';
import type { EffectDefinition } from './EffectDefinition';

/** Every effect that a layer may carry, in the order in which lists show them. */
export const EffectCatalog: readonly EffectDefinition[] = [
  ...baseEffects,
  ...colorCorrectionEffects,
  ...glowAndSmearEffects,
  ...furtherEffects,
  ...extendedEffects,
];
