/** Bytes that grow at their end. */
export class ByteStream {
  /**
   * Bytes written so far, and where the next one goes; the buffer is usually longer.
   */
  length = 0;
  private buffer = new Uint8Array(1 << 16);

  bytes(...values: number[]): void {
    this.reserve(values.length);
    for (const value of values) this.buffer[this.length++] = value;
  }

  /** Two bytes, the lower first. */
  short(value: number): void {
    // 300 becomes 44, 1.
    this.bytes(value & 255, value >> 8);
  }

  text(ascii: string): void {
    this.bytes(...Array.from(ascii, (letter) => letter.charCodeAt(0)));
  }

  block(bytes: Uint8Array): void {
    this.reserve(bytes.length);
    this.buffer.set(bytes, this.length);
    this.length += bytes.length;
  }

  /**
   * Overwrites bytes that are already there; `length` stays, and nothing grows.
   */
  replace(start: number, bytes: Uint8Array): void {
    this.buffer.set(bytes, start);
  }

  /** All of it, in a buffer of its own. */
  taken(): Uint8Array<ArrayBuffer> {
    return this.buffer.slice(0, this.length);
  }

  /**
   * Doubling keeps copying rare. A block that needs more gets just enough: 200,000 bytes into an
   * empty stream make the buffer 200,000 long, not 131,072.
   */
  private reserve(count: number): void {
    if (this.length + count <= this.buffer.length) return;
    const larger = new Uint8Array(Math.max(this.buffer.length * 2, this.length + count));
    larger.set(this.buffer.subarray(0, this.length));
    this.buffer = larger;
  }
}
