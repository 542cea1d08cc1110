import { baseEffects } from './catalog/baseEffects';
import { colorCorrectionEffects } from './catalog/colorCorrectionEffects';
import { extendedEffects } from './catalog/extendedEffects';
import { furtherEffects } from './catalog/furtherEffects';
import { glowAndSmearEffects } from './catalog/glowAndSmearEffects';
import type { EffectDefinition } from './EffectDefinition';

const rows = [...baseEffects, ...colorCorrectionEffects, ...glowAndSmearEffects, ...furtherEffects, ...extendedEffects];

/** Every effect that a layer may carry, in the order in which lists show them. */
export const EffectCatalog: readonly EffectDefinition[] = rows;

type Row = (typeof rows)[number];

/** The types that the catalogue has. What a project stores may be another one. */
export type EffectType = Row['type'];

/** The names of all numbers, or all colours, that effects of this type have. */
export type ParameterKey<Type extends EffectType, Kind extends 'number' | 'color'> = Extract<
  Extract<Row, { type: Type }>['parameters'][number],
  { kind: Kind }
>['key'];
