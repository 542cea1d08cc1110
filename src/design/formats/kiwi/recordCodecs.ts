import type { ByteBuffer } from './ByteBuffer';
import type { KiwiRecord } from './KiwiCodec';
import { type KiwiField, quoted } from './KiwiSchema';
import type { ValueCodec } from './valueCodecs';

export interface FieldCodec extends KiwiField {
  codec: ValueCodec;
}

/** Records can hold each other, so their fields are added when all of them are known. */
export interface RecordCodec extends ValueCodec {
  read(buffer: ByteBuffer): KiwiRecord;
  addField(field: FieldCodec): void;
}

/** All fields, one after the other. */
export class StructCodec implements RecordCodec {
  private readonly fields: FieldCodec[] = [];

  addField(field: FieldCodec): void {
    this.fields.push(field);
  }

  read(buffer: ByteBuffer): KiwiRecord {
    const record: KiwiRecord = {};
    for (const field of this.fields) readField(buffer, field, record);
    return record;
  }

  write(buffer: ByteBuffer, record: KiwiRecord): void {
    for (const { name, codec, isDeprecated } of this.fields) {
      if (isDeprecated) continue;
      const value = record[name] ?? null;
      if (value === null) throw new Error(`Missing required field ${quoted(name)}`);
      codec.write(buffer, value);
    }
  }
}

/** The fields that a record has, each after its id, and a zero. */
export class MessageCodec implements RecordCodec {
  private readonly fieldsById: FieldCodec[] = [];
  /** The place of each field in the schema, in whose order they are written. */
  private readonly places = new Map<string, number>();
  private readonly fields: FieldCodec[] = [];

  addField(field: FieldCodec): void {
    this.fieldsById[field.value] = field;
    if (!field.isDeprecated) this.places.set(field.name, this.fields.push(field) - 1);
  }

  read(buffer: ByteBuffer): KiwiRecord {
    return readFields(buffer, this.fieldsById, {});
  }

  write(buffer: ByteBuffer, record: KiwiRecord): void {
    // A node has some 20 of 500 fields. To ask it for each of them takes ten times as long as to sort those that it has.
    const places: number[] = [];
    for (const name of Object.keys(record)) {
      const place = this.places.get(name);
      if (place !== undefined) places.push(place);
    }
    places.sort((a, b) => a - b);
    for (const place of places) {
      const field = this.fields[place];
      const value = record[field.name] ?? null;
      if (value === null) continue;
      buffer.writeVarUint(field.value);
      field.codec.write(buffer, value);
    }
    buffer.writeVarUint(0);
  }
}

/** What reads a field may also skip it. */
export type FieldReader = Pick<FieldCodec, 'name' | 'isDeprecated'> & { codec: Pick<ValueCodec, 'read'> };

/** Reads the rest of a message into `record`. */
export function readFields(
  buffer: ByteBuffer,
  fieldsById: readonly (FieldReader | undefined)[],
  record: KiwiRecord,
): KiwiRecord {
  for (let id = buffer.readVarUint(); id !== 0; id = buffer.readVarUint()) {
    const field = fieldsById[id];
    if (!field) throw new Error(invalidMessage);
    readField(buffer, field, record);
  }
  return record;
}

export const invalidMessage = 'Attempted to parse invalid message';

function readField(buffer: ByteBuffer, { name, codec, isDeprecated }: FieldReader, record: KiwiRecord): void {
  const value = codec.read(buffer);
  if (value !== undefined && !isDeprecated) record[name] = value;
}
