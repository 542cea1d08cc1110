/*
 * Builds a codec from a schema, in two passes. The first makes a value codec for each definition
 * and offers its enum, or its decoder and encoder, under their names; the second gives the records
 * their fields, whose types are looked up among the codecs of the first. The skipper is shared by
 * the lazy messages, which use it to pass over fields that they don't keep.
 */
import { ByteBuffer } from './ByteBuffer';
import { damagedSchema } from './definitionsByName';
import type { KiwiCodec, KiwiDecoder, KiwiEncoder, KiwiEnum } from './KiwiCodec';
import { type KiwiDefinition, type KiwiField, type KiwiSchema, KiwiSchemaError, quoted } from './KiwiSchema';
import { buildKiwiSkipper, type KiwiSkipper } from './KiwiSkipper';
import { LazyMessageCodec } from './lazyRecords';
import { type FieldCodec, MessageCodec, type RecordCodec, StructCodec } from './recordCodecs';
import { bytesCodec, enumCodec, listCodec, nativeCodecs, type ValueCodec } from './valueCodecs';

/** By a message's name the fields that are read at once. */
export type KeptFields = Record<string, readonly string[]>;

/** What reads and writes the records of a schema. Of messages with `keepFields` the rest is read later, by `decodeWholeRecord`. */
export function compileKiwiSchema(schema: KiwiSchema, keepFields: KeptFields = {}): KiwiCodec {
  // This comes first because it also refuses repeated names and those of native types, which would
  // replace entries of the types below.
  const skipper = buildKiwiSkipper(schema);
  const types = new Map(Object.entries(nativeCodecs));
  const records: [KiwiDefinition, RecordCodec][] = [];
  // Without a prototype, `in` finds only what was offered, so an enum called toString is no clash,
  // while one called ByteBuffer is.
  const codec: KiwiCodec = Object.assign(Object.create(null), { ByteBuffer });
  for (const definition of schema.definitions) {
    const { name } = definition;
    if (definition.kind === 'ENUM') {
      types.set(name, enumCodec(definition));
      offer(codec, definition, name, namesAndNumbers(definition));
    } else {
      const record = createRecordCodec(definition, keepFields, skipper);
      records.push([definition, record]);
      types.set(name, record);
      offer(codec, definition, `decode${name}`, createDecoder(record));
      offer(codec, definition, `encode${name}`, createEncoder(record));
    }
  }
  // Fields have to wait until every definition has its codec, since a record may hold itself or
  // one that is defined later. They are added in the order of the schema, in which messages are
  // also written.
  for (const [{ fields }, record] of records) for (const field of fields) record.addField(fieldCodec(field, types));
  return codec;
}

/** An enum may be named like the decoder of a message. */
function offer(codec: KiwiCodec, definition: KiwiDefinition, name: string, entry: KiwiCodec[string]): void {
  if (name in codec) throw new KiwiSchemaError(damagedSchema, definition);
  codec[name] = entry;
}

/**
 * SQUARE = 0 and STAR = 5 give four entries: both names and the keys 0 and 5. If two names share a
 * number, the number leads to the later one.
 */
function namesAndNumbers({ fields }: KiwiDefinition): KiwiEnum {
  const entries: KiwiEnum = Object.create(null);
  for (const { name, value } of fields) {
    entries[name] = value;
    entries[value] = name;
  }
  return entries;
}

/**
 * Only messages can be lazy: fields to keep that are listed for a struct have no effect. A
 * definition without a kind is refused here.
 */
function createRecordCodec(definition: KiwiDefinition, keepFields: KeptFields, skipper: KiwiSkipper): RecordCodec {
  const { name, kind } = definition;
  if (kind === 'STRUCT') return new StructCodec();
  if (kind !== 'MESSAGE') throw new KiwiSchemaError(`Invalid definition kind ${quoted(kind ?? null)}`, definition);
  // A plain lookup would find inherited members for a message called toString.
  return Object.hasOwn(keepFields, name) ? new LazyMessageCodec(keepFields[name], skipper) : new MessageCodec();
}

/**
 * A buffer that is passed in is read from its cursor on, so records can follow each other in one
 * buffer.
 */
function createDecoder(record: RecordCodec): KiwiDecoder {
  return (source) => record.read(source instanceof ByteBuffer ? source : new ByteBuffer(source));
}

function createEncoder(record: RecordCodec): KiwiEncoder {
  function encode(value: object): Uint8Array;
  function encode(value: object, buffer: ByteBuffer): undefined;
  function encode(value: object, buffer?: ByteBuffer): Uint8Array | undefined {
    const target = buffer ?? new ByteBuffer();
    record.write(target, value);
    return buffer ? undefined : target.toUint8Array();
  }
  return encode;
}

/** A field that is called like something that all objects have could change what that does, so it is read and forgotten. */
function fieldCodec(field: KiwiField, types: Map<string, ValueCodec>): FieldCodec {
  const { name, type, isArray } = field;
  const codec = types.get(type ?? '');
  if (!codec) {
    const place = type === undefined ? 'null' : quoted(type);
    throw new KiwiSchemaError(`Invalid type ${place} for field ${quoted(name)}`, field);
  }
  // This holds for names such as `__proto__`, constructor and toString.
  const isDeprecated = field.isDeprecated || name in Object.prototype;
  // Lists of bytes become a single Uint8Array, not a list of numbers.
  return { ...field, isDeprecated, codec: !isArray ? codec : type === 'byte' ? bytesCodec : listCodec(codec) };
}
