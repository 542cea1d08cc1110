import type { ColorParameterDefinition, EffectUnit, NumberParameterDefinition } from '../EffectDefinition';

/** One row of an effect's parameter table. */
export function number(
  key: string,
  label: string,
  defaultValue: number,
  min: number,
  max: number,
  unit: EffectUnit = '',
  step = 1,
): NumberParameterDefinition {
  return { kind: 'number', key, label, defaultValue, min, max, step, unit };
}

/** One colour row of an effect's parameter table. */
export function color(key: string, label: string, defaultValue: string): ColorParameterDefinition {
  return { kind: 'color', key, label, defaultValue };
}
