import type { KiwiDefinition, KiwiField, KiwiSchema } from '../../kiwi/KiwiSchema';
import { builtinFigSchema } from './figSchema';

/**
 * The schema of a file as this studio speaks of it: a number means the same in all files, while some names were others in former years. Saved, it has the
 * file's own names again. What can't be told apart so stays as the file has it, and is logged.
 */
export function withTodaysNames({ definitions }: KiwiSchema): KiwiSchema {
  const latest = new Map(builtinFigSchema().definitions.map((definition) => [definition.name, definition]));
  return {
    definitions: definitions.map((definition) => {
      const today = latest.get(definition.name);
      return today ? renameFields(definition, today) : definition;
    }),
  };
}

function renameFields(definition: KiwiDefinition, today: KiwiDefinition): KiwiDefinition {
  const names = new Set(definition.fields.map(({ name }) => name));
  const byNumber = new Map(today.fields.map((field) => [field.value, field]));
  const numbers = new Map(today.fields.map(({ name, value }) => [name, value]));
  const fields = definition.fields.map((field): KiwiField => {
    const { name, value } = field;
    const known = byNumber.get(value);
    if (known?.name === name || !(known || numbers.has(name))) return field;
    const isSame = known && !names.has(known.name) && known.type === field.type && known.isArray === field.isArray;
    if (isSame) return { ...field, name: known.name, nameInFile: name };
    console.warn(`A .fig file has "${name}" in ${definition.name} as number ${value}, which is known otherwise`);
    return field;
  });
  return { ...definition, fields };
}
