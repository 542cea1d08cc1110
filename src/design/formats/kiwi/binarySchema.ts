/*
 * Turns a schema into the bytes that files carry, and back. Both directions go through definitions
 * and their fields in the same order, so a change to one needs the same change to the other.
 * Positions, the package and deprecation are not written: they come back as 0, missing and false.
 */
import { ByteBuffer } from './ByteBuffer';
import { type KiwiDefinition, type KiwiField, type KiwiSchema, nativeTypes } from './KiwiSchema';

/** A schema as files carry it: types are numbers, those of definitions their places and those of native types negative. */
export function encodeKiwiBinarySchema({ definitions }: KiwiSchema): Uint8Array {
  const buffer = new ByteBuffer();
  const places = new Map(definitions.map(({ name }, place) => [name, place]));
  buffer.writeVarUint(definitions.length);
  for (const { name, kind, fields } of definitions) {
    buffer.writeString(name);
    buffer.writeByte(kinds.indexOf(kind));
    buffer.writeVarUint(fields.length);
    for (const { name, nameInFile = name, type, isArray, value } of fields) {
      buffer.writeString(nameInFile);
      // Definitions are looked up before native types, whose index is inverted: bool at 0 becomes
      // -1 and uint64 at 7 becomes -8. Values of enums have no type and get 0.
      buffer.writeVarInt(type === undefined ? 0 : (places.get(type) ?? ~nativeTypes.indexOf(type)));
      buffer.writeByte(isArray);
      buffer.writeVarUint(value);
    }
  }
  return buffer.toUint8Array();
}

/** The schema of a file, which nobody has checked yet. */
export function decodeKiwiBinarySchema(source: Uint8Array | ByteBuffer): KiwiSchema {
  const buffer = source instanceof ByteBuffer ? source : new ByteBuffer(source);
  const definitions: KiwiDefinition[] = [];
  // Type numbers wait here until all definitions are read, since a field may refer to a later one.
  const typeNumbers = new Map<KiwiField, number>();
  for (let rest = buffer.readVarUint(); rest > 0; rest--) {
    const name = buffer.readString();
    const kind = kinds[buffer.readByte()];
    const fields: KiwiField[] = [];
    for (let rest = buffer.readVarUint(); rest > 0; rest--) {
      const name = buffer.readString();
      const type = buffer.readVarInt();
      const isArray = (buffer.readByte() & 1) === 1;
      const field = { name, line: 0, column: 0, isArray, isDeprecated: false, value: buffer.readVarUint() };
      if (kind !== 'ENUM') typeNumbers.set(field, type);
      fields.push(field);
    }
    definitions.push({ name, line: 0, column: 0, ...(kind && { kind }), fields });
  }
  for (const [field, type] of typeNumbers) field.type = typeName(type, definitions);
  return { definitions };
}

const kinds: KiwiDefinition['kind'][] = ['ENUM', 'STRUCT', 'MESSAGE'];

/**
 * Inverting again gives the index: -1 is 0, bool, while -9 is 8, past the end, and is refused like
 * a place after the last definition.
 */
function typeName(type: number, definitions: KiwiDefinition[]): string {
  const name = type < 0 ? nativeTypes[~type] : definitions[type]?.name;
  if (name === undefined) throw new Error(`Invalid type ${type}`);
  return name;
}
