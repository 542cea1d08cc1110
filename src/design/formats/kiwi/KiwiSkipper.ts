import type { ByteBuffer } from './ByteBuffer';
import { definitionsByName } from './definitionsByName';
import { type KiwiDefinition, type KiwiField, type KiwiSchema, quoted } from './KiwiSchema';
import { nativeSkips } from './nativeSkips';
import { invalidMessage } from './recordCodecs';
import { forEachEntry } from './valueCodecs';

/** Finds the end of values without making them. */
export interface KiwiSkipper {
  definition(name: string): KiwiDefinition;
  fieldsById(name: string): Map<number, KiwiField>;
  skipField(field: KiwiField, buffer: ByteBuffer): void;
  skipValue(type: string, buffer: ByteBuffer): void;
}

export function buildKiwiSkipper(schema: KiwiSchema): KiwiSkipper {
  const definitions = definitionsByName(schema);
  const fieldMaps = new Map<string, Map<number, KiwiField>>();

  function definition(name: string): KiwiDefinition {
    const definition = definitions.get(name);
    if (!definition) throw new Error(`Invalid type ${quoted(name)}`);
    return definition;
  }

  function fieldsById(name: string): Map<number, KiwiField> {
    const known = fieldMaps.get(name);
    if (known) return known;
    const fields = new Map(definition(name).fields.map((field) => [field.value, field]));
    fieldMaps.set(name, fields);
    return fields;
  }

  function skipField({ name, type, isArray }: KiwiField, buffer: ByteBuffer): void {
    if (type === undefined) throw new Error(`Invalid type null for field ${quoted(name)}`);
    if (!isArray) skipValue(type, buffer);
    else if (type === 'byte') buffer.skipByteArray();
    else forEachEntry(buffer, () => skipValue(type, buffer));
  }

  function skipValue(type: string, buffer: ByteBuffer): void {
    const skipNative = nativeSkips.get(type);
    if (skipNative) skipNative(buffer);
    else skipDefined(definition(type), buffer);
  }

  function skipDefined({ name, kind, fields }: KiwiDefinition, buffer: ByteBuffer): void {
    if (kind === 'ENUM') buffer.readVarUint();
    else if (kind === 'STRUCT') for (const field of fields) skipField(field, buffer);
    else skipMessage(fieldsById(name), buffer);
  }

  function skipMessage(fields: Map<number, KiwiField>, buffer: ByteBuffer): void {
    for (let id = buffer.readVarUint(); id !== 0; id = buffer.readVarUint()) {
      const field = fields.get(id);
      if (!field) throw new Error(invalidMessage);
      skipField(field, buffer);
    }
  }

  return { definition, fieldsById, skipField, skipValue };
}
