import type { ColorParameterDefinition, EffectUnit, NumberParameterDefinition } from '../EffectDefinition';

/** One row of an effect's parameter table. */
export function number<Key extends string>(
  key: Key,
  label: string,
  defaultValue: number,
  min: number,
  max: number,
  unit: EffectUnit = '',
  step = 1,
): NumberParameterDefinition<Key> {
  return { kind: 'number', key, label, defaultValue, min, max, step, unit };
}

/** One colour row of an effect's parameter table. */
export function color<Key extends string>(
  key: Key,
  label: string,
  defaultValue: string,
): ColorParameterDefinition<Key> {
  return { kind: 'color', key, label, defaultValue };
}
