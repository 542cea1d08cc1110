import { viewOf } from '../sfntTables';

/** Reads the numbers of a packed font one after another. */
export class ByteReader {
  at: number;
  readonly #view: DataView;
  readonly #bytes: Uint8Array;

  constructor(bytes: Uint8Array, start = 0) {
    this.#bytes = bytes;
    this.#view = viewOf(bytes);
    this.at = start;
  }

  bytes(length: number): Uint8Array {
    this.at += length;
    return this.#bytes.subarray(this.at - length, this.at);
  }

  uint8(): number {
    return this.#view.getUint8(this.at++);
  }

  uint16(): number {
    this.at += 2;
    return this.#view.getUint16(this.at - 2);
  }

  uint32(): number {
    this.at += 4;
    return this.#view.getUint32(this.at - 4);
  }

  /** Seven bits in each byte, of which the last has no eighth. */
  base128(): number {
    let value = 0;
    for (;;) {
      const byte = this.uint8();
      value = value * 128 + (byte & 127);
      if (byte < 128) return value;
    }
  }

  /** A number that is mostly below 253. */
  short(): number {
    const byte = this.uint8();
    if (byte === 253) return this.uint16();
    if (byte === 254) return 506 + this.uint8();
    return byte === 255 ? 253 + this.uint8() : byte;
  }
}
