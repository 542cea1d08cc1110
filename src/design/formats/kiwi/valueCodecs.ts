import type { ByteBuffer } from './ByteBuffer';
import { type KiwiDefinition, quoted } from './KiwiSchema';

/** How the values of one type are read and written. */
export interface ValueCodec {
  /** Nothing where a file has a value that its schema doesn't list. */
  read(buffer: ByteBuffer): unknown;
  write(buffer: ByteBuffer, value: unknown): void;
}

/** The buffer itself refuses what is no whole number or no list of bytes. */
export const nativeCodecs: Record<string, ValueCodec> = {
  bool: { read: (buffer) => buffer.readByte() !== 0, write: (buffer, value) => buffer.writeByte(Boolean(value)) },
  byte: { read: (buffer) => buffer.readByte(), write: (buffer, value) => buffer.writeByte(Number(value)) },
  int: { read: (buffer) => buffer.readVarInt(), write: (buffer, value) => buffer.writeVarInt(Number(value)) },
  uint: { read: (buffer) => buffer.readVarUint(), write: (buffer, value) => buffer.writeVarUint(Number(value)) },
  float: { read: (buffer) => buffer.readVarFloat(), write: (buffer, value) => buffer.writeVarFloat(Number(value)) },
  string: { read: (buffer) => buffer.readString(), write: (buffer, value) => buffer.writeString(String(value)) },
  int64: { read: (buffer) => buffer.readVarInt64(), write: (buffer, value) => buffer.writeVarInt64(value as bigint) },
  uint64: {
    read: (buffer) => buffer.readVarUint64(),
    write: (buffer, value) => buffer.writeVarUint64(value as bigint),
  },
};

export const bytesCodec: ValueCodec = {
  read: (buffer) => buffer.readByteArray(),
  write: (buffer, value) => buffer.writeByteArray(value as Uint8Array),
};

export function enumCodec({ name, fields }: KiwiDefinition): ValueCodec {
  const names = new Map(fields.map(({ name, value }) => [value, name]));
  const numbers = new Map<unknown, number>(fields.map(({ name, value }) => [name, value]));
  return {
    read: (buffer) => names.get(buffer.readVarUint()),
    write(buffer, value) {
      const number = numbers.get(value);
      if (number === undefined) throw new Error(`Invalid value ${quoted(value)} for enum ${quoted(name)}`);
      buffer.writeVarUint(number);
    },
  };
}

export function listCodec(entry: ValueCodec): ValueCodec {
  return {
    read(buffer) {
      const values: unknown[] = [];
      forEachEntry(buffer, () => {
        const value = entry.read(buffer);
        if (value !== undefined) values.push(value);
      });
      return values;
    },
    write(buffer, value) {
      const values = value as unknown[]; // the schema says that this field is a list
      buffer.writeVarUint(values.length);
      for (const each of values) entry.write(buffer, each);
    },
  };
}

/**
 * Reads or skips each entry of a list. Its length is only what the file claims: bytes that run out end it, but entries of a struct
 * without fields take none.
 */
export function forEachEntry(buffer: ByteBuffer, readEntry: (buffer: ByteBuffer) => void): void {
  const count = buffer.readVarUint();
  const start = buffer.offset;
  for (let index = 0; index < count; index++) {
    readEntry(buffer);
    if (index === maxEmptyEntries && buffer.offset === start) throw new Error('Attempted to parse invalid message');
  }
}

const maxEmptyEntries = 250_000;
