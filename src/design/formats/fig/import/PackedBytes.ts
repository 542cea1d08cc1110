/** Stands for bytes while they travel together with all others. */
interface PackedBytes {
  readonly packedAt: number;
  readonly packedLength: number;
}

/** Puts all bytes of a design into one piece, which another thread takes over without a copy. The same bytes stand there once. */
export class BytesPacker {
  /** How many values it has seen. */
  count = 0;
  readonly #places = new Map<Uint8Array, PackedBytes>();
  #length = 0;

  /** The value with packed bytes in place of bytes; the very same one when it has none. */
  pack(value: unknown): unknown {
    this.count++;
    if (typeof value !== 'object' || value === null) return value;
    if (value instanceof Uint8Array) return this.#placeOf(value);
    if (Array.isArray(value)) {
      const items = value.map((item) => this.pack(item));
      return items.some((item, k) => item !== value[k]) ? items : value;
    }
    let packed = value;
    for (const [name, field] of Object.entries(value)) {
      const own = this.pack(field);
      if (own === field) continue;
      if (packed === value) packed = { ...value };
      Reflect.set(packed, name, own);
    }
    return packed;
  }

  finish(): Uint8Array<ArrayBuffer> {
    const bytes = new Uint8Array(this.#length);
    for (const [each, { packedAt }] of this.#places) bytes.set(each, packedAt);
    return bytes;
  }

  #placeOf(bytes: Uint8Array): PackedBytes {
    let place = this.#places.get(bytes);
    if (!place) {
      place = { packedAt: this.#length, packedLength: bytes.length };
      this.#places.set(bytes, place);
      this.#length += bytes.length;
    }
    return place;
  }
}

/**
 * Puts the bytes back into values that have just arrived, in place. Each piece gets memory of its own, as whoever copies a view copies all that lies
 * behind it; those who had the same bytes share them again.
 */
export class BytesUnpacker {
  readonly #bytes: Uint8Array;
  readonly #pieces = new Map<number, Uint8Array>();

  constructor(bytes: Uint8Array) {
    this.#bytes = bytes;
  }

  unpack(value: unknown): unknown {
    if (typeof value !== 'object' || value === null || value instanceof Uint8Array) return value;
    if ('packedAt' in value) return this.#pieceAt(value as PackedBytes); // nothing else has such a field
    for (const [name, field] of Object.entries(value)) {
      const own = this.unpack(field);
      if (own !== field) Reflect.set(value, name, own);
    }
    return value;
  }

  #pieceAt({ packedAt, packedLength }: PackedBytes): Uint8Array {
    // Empty ones lie where the next begins.
    if (!packedLength) return new Uint8Array();
    let piece = this.#pieces.get(packedAt);
    if (!piece) {
      piece = this.#bytes.slice(packedAt, packedAt + packedLength);
      this.#pieces.set(packedAt, piece);
    }
    return piece;
  }
}
