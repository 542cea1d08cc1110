import { readText, writeText } from './textBytes';

/**
 * Reads or writes the values of which kiwi files consist. One buffer does only one of both: it reads the bytes that it is given, in place,
 * or begins empty and grows with what is written.
 */
export class ByteBuffer {
  _data: Uint8Array;
  /** Where the next byte is read. */
  _index = 0;
  /** How many bytes of `_data` count. */
  length: number;

  constructor(bytes?: Uint8Array) {
    if (bytes && !(bytes instanceof Uint8Array)) throw new Error('Must initialize a ByteBuffer with a Uint8Array');
    this._data = bytes ?? new Uint8Array(256);
    this.length = bytes?.length ?? 0;
  }

  get offset(): number {
    return this._index;
  }

  set offset(offset: number) {
    this._index = offset;
  }

  /** All of the storage, also what lies behind the last written byte. */
  get bytes(): Uint8Array {
    return this._data;
  }

  /** What was written. It shares its bytes with this buffer. */
  toUint8Array(): Uint8Array {
    return this._data.subarray(0, this.length);
  }

  readByte(): number {
    return this._data[this.advance(1)];
  }

  writeByte(value: number | boolean): void {
    const index = this.grow(1);
    this._data[index] = Number(value);
  }

  readByteArray(): Uint8Array {
    const start = this.skipByteArray();
    return this._data.slice(start, this._index);
  }

  /** Passes over the bytes of a list and tells where they begin. */
  skipByteArray(): number {
    const count = this.readVarUint();
    return this.advance(count);
  }

  writeByteArray(bytes: Uint8Array | number[]): void {
    if (!(bytes instanceof Uint8Array || Array.isArray(bytes))) throw new Error('Expected byte array');
    this.writeVarUint(bytes.length);
    const index = this.grow(bytes.length);
    this._data.set(bytes, index);
  }

  /** Written out step by step, because most of a file consists of these. A missing byte reads as a last one, and is noticed at the end. */
  readVarUint(): number {
    const data = this._data;
    let index = this._index;
    let byte = data[index++];
    let value = byte & 127;
    if (byte & 128) {
      byte = data[index++];
      value |= (byte & 127) << 7;
      if (byte & 128) {
        byte = data[index++];
        value |= (byte & 127) << 14;
        if (byte & 128) {
          byte = data[index++];
          value |= (byte & 127) << 21;
          if (byte & 128) value |= data[index++] << 28;
        }
      }
    }
    if (index > this.length) throw new KiwiEndError();
    this._index = index;
    return value >>> 0;
  }

  writeVarUint(value: number): void {
    if (value < 0 || value > 0xffffffff) throw new Error(`Outside uint range: ${value}`);
    let rest = value >>> 0;
    while (rest > 127) {
      this.writeByte((rest & 127) | 128);
      rest >>>= 7;
    }
    this.writeByte(rest);
  }

  readVarInt(): number {
    const value = this.readVarUint();
    return value & 1 ? ~(value >>> 1) : value >>> 1;
  }

  writeVarInt(value: number): void {
    if (value < -0x80000000 || value > 0x7fffffff) throw new Error(`Outside int range: ${value}`);
    this.writeVarUint(((value << 1) ^ (value >> 31)) >>> 0);
  }

  /** The exponent stands in the first byte, so that zero needs only that one. */
  readVarFloat(): number {
    const data = this._data;
    const index = this._index;
    if (data[index] === 0) {
      this.advance(1);
      return 0;
    }
    this.advance(4);
    const bits = data[index] | (data[index + 1] << 8) | (data[index + 2] << 16) | (data[index + 3] << 24);
    floatBits[0] = (bits << 23) | (bits >>> 9);
    return floats[0];
  }

  writeVarFloat(value: number): void {
    floats[0] = value;
    const bits = (floatBits[0] >>> 23) | (floatBits[0] << 9);
    if ((bits & 255) === 0) {
      this.writeByte(0);
      return;
    }
    const index = this.grow(4);
    for (let k = 0; k < 4; k++) this._data[index + k] = bits >>> (8 * k);
  }

  skipVarFloat(): void {
    this.advance(this._data[this._index] === 0 ? 1 : 4);
  }

  readString(): string {
    const start = this._index;
    this.skipString();
    return readText(this._data, start, this._index - 1);
  }

  skipString(): void {
    this._index = this.findStringTerminator(this._index) + 1;
  }

  findStringTerminator(start: number): number {
    const data = this._data;
    for (let index = start; index < this.length; index++) if (data[index] === 0) return index;
    throw new Error('Unterminated string in Kiwi message');
  }

  writeString(text: string): void {
    writeText(this, text);
    this.writeByte(0);
  }

  /** At most nine bytes; the ninth has eight bits of the value. */
  readVarUint64(): bigint {
    let value = 0n;
    for (let shift = 0n; ; shift += 7n) {
      const byte = this.readByte();
      if (byte < 128 || shift === 56n) return value | (BigInt(byte) << shift);
      value |= BigInt(byte & 127) << shift;
    }
  }

  writeVarUint64(value: bigint | string): void {
    let rest = toBigInt(value);
    if (rest < 0n || rest >= 1n << 64n) throw new Error(`Outside uint64 range: ${rest}`);
    for (let count = 0; rest > 127n && count < 8; count++) {
      this.writeByte(Number(rest & 127n) | 128);
      rest >>= 7n;
    }
    this.writeByte(Number(rest));
  }

  readVarInt64(): bigint {
    const value = this.readVarUint64();
    return value & 1n ? ~(value >> 1n) : value >> 1n;
  }

  writeVarInt64(value: bigint | string): void {
    const whole = toBigInt(value);
    if (whole < -(1n << 63n) || whole >= 1n << 63n) throw new Error(`Outside int64 range: ${whole}`);
    this.writeVarUint64(whole < 0n ? ~(whole << 1n) : whole << 1n);
  }

  /** Moves the cursor past bytes that must be there, and tells where they begin. */
  private advance(count: number): number {
    const start = this._index;
    if (start + count > this.length) throw new KiwiEndError();
    this._index = start + count;
    return start;
  }

  /** Makes room for further bytes at the end, and tells where they begin. */
  private grow(count: number): number {
    const start = this.length;
    this.length += count;
    if (this.length > this._data.length) {
      const data = new Uint8Array(2 * this.length);
      data.set(this._data);
      this._data = data;
    }
    return start;
  }
}

/** A value would need bytes behind the last one. */
export class KiwiEndError extends Error {
  constructor() {
    super('Unexpected end of Kiwi data');
  }
}

const floats = new Float32Array(1);
const floatBits = new Int32Array(floats.buffer);

function toBigInt(value: unknown): bigint {
  if (typeof value === 'bigint') return value;
  if (typeof value === 'string') return BigInt(value);
  throw new Error(`Expected bigint but got ${typeof value}: ${value}`);
}
