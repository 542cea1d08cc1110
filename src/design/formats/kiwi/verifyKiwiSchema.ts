/*
 * Checks a parsed schema in two independent passes that return nothing and throw at the first
 * fault, handing the error the definition or field it concerns. The main check first gathers all
 * type names in one map, then looks up field types in it, and last follows structs through their
 * fields. That order matters, since the walk through structs relies on names that are already
 * known to resolve. Repeated field names and enum numbers are left to the separate uniqueness
 * check.
 */
import { type KiwiDefinition, type KiwiSchema, KiwiSchemaError, nativeTypes, quoted } from './KiwiSchema';

/** Throws the first contradiction of a schema that was read from text. */
export function verifyKiwiSchema({ definitions }: KiwiSchema): void {
  // Native types map to null: `has` finds them as known types, while the walk through structs has
  // nothing to enter.
  const types = new Map<string, KiwiDefinition | null>(nativeTypes.map((type) => [type, null]));
  for (const definition of definitions) {
    const name = quoted(definition.name);
    if (types.has(definition.name)) throw new KiwiSchemaError(`The type ${name} is defined twice`, definition);
    if (reservedNames.includes(definition.name))
      throw new KiwiSchemaError(`The type name ${name} is reserved`, definition);
    types.set(definition.name, definition);
  }
  // Starts only when all definitions are in the map, so a field may name a type that is defined
  // further down. Enums are left out, so their values may be 0.
  for (const definition of definitions) if (definition.kind !== 'ENUM') verifyFields(definition, types);
  for (const definition of definitions) refuseEndlessStructs(definition, types, new Set(), new Set());
}

/** Throws where a definition has a field name or an enum a number twice, which files may have and our own schema may not. */
export function checkKiwiSchemaUniqueness({ definitions }: KiwiSchema): void {
  for (const definition of definitions) {
    const names = new Set<string>();
    const numbers = new Set<number>();
    for (const field of definition.fields) {
      const place = `twice in ${quoted(definition.name)}`;
      if (names.has(field.name))
        throw new KiwiSchemaError(`The field ${quoted(field.name)} is defined ${place}`, field);
      if (definition.kind === 'ENUM' && numbers.has(field.value))
        throw new KiwiSchemaError(`The enum value ${field.value} is used ${place}`, field);
      names.add(field.name);
      numbers.add(field.value);
    }
  }
}

const reservedNames = ['ByteBuffer', 'package'];

function verifyFields({ fields }: KiwiDefinition, types: Map<string, unknown>): void {
  for (const field of fields) {
    const { type = '', name } = field;
    if (!types.has(type))
      throw new KiwiSchemaError(`The type ${quoted(type)} is not defined for field ${quoted(name)}`, field);
  }
  const ids = new Set<number>();
  for (const field of fields) {
    const id = `The id for field ${quoted(field.name)}`;
    if (ids.has(field.value)) throw new KiwiSchemaError(`${id} is used twice`, field);
    // Zero can't be an id, because a message writes 0 after its last field to mark its end.
    if (field.value <= 0) throw new KiwiSchemaError(`${id} must be positive`, field);
    ids.add(field.value);
  }
}

/** A struct has all its fields, so one that holds itself would never end. */
function refuseEndlessStructs(
  definition: KiwiDefinition,
  types: Map<string, KiwiDefinition | null>,
  enclosing: Set<KiwiDefinition>,
  finished: Set<KiwiDefinition>,
): void {
  if (definition.kind !== 'STRUCT' || finished.has(definition)) return;
  if (enclosing.has(definition))
    throw new KiwiSchemaError(`Recursive nesting of ${quoted(definition.name)} is not allowed`, definition);
  enclosing.add(definition);
  for (const { type = '', isArray } of definition.fields) {
    const inner = types.get(type);
    // A list may be empty and a message may leave fields out, so nesting through either can end.
    // Only a struct held directly counts.
    if (inner && !isArray) refuseEndlessStructs(inner, types, enclosing, finished);
  }
  enclosing.delete(definition);
  // A struct that two fields share is walked once; `finished` is asked before `enclosing`, so the
  // second use isn't taken for recursion.
  finished.add(definition);
}
