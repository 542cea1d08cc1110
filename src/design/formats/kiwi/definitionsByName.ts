import { type KiwiDefinition, type KiwiSchema, KiwiSchemaError, nativeTypes } from './KiwiSchema';

/** The definitions of a schema. One that gives a name two meanings comes from no honest program. */
export function definitionsByName({ definitions }: KiwiSchema): Map<string, KiwiDefinition> {
  const byName = new Map<string, KiwiDefinition>();
  for (const definition of definitions) {
    const { name } = definition;
    if (byName.has(name) || nativeTypes.includes(name)) throw new KiwiSchemaError(damagedSchema, definition);
    byName.set(name, definition);
  }
  return byName;
}

export const damagedSchema = 'Повреждённая схема .fig.';
