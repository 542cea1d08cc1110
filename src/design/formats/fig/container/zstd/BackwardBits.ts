import { damagedBlock } from './zstdFrames';

/** Reads bits from the end of a part of the data towards its start, as zstd has them. The highest bit that is set only marks where they begin. */
export class BackwardBits {
  private readonly data: Uint8Array;
  private readonly start: number;
  /** The bits that lie before what was read, counted from the start of the data. */
  private position: number;

  constructor(data: Uint8Array, start: number, end: number) {
    const last = end > start ? data[end - 1] : 0;
    if (last === 0) throw new Error(damagedBlock);
    this.data = data;
    this.start = 8 * start;
    this.position = 8 * end + 23 - Math.clz32(last);
  }

  /** How many bits are left; negative when more were read than there are. */
  get rest(): number {
    return this.position - this.start;
  }

  read(count: number): number {
    if (count > 24) return this.read(count - 16) * 0x10000 + this.read(16);
    this.position -= count;
    return this.bitsAt(this.position) & ((1 << count) - 1);
  }

  /** The next bits, which may reach beyond the last ones. */
  peek(count: number): number {
    return this.bitsAt(this.position - count) & ((1 << count) - 1);
  }

  skip(count: number): void {
    this.position -= count;
  }

  private bitsAt(position: number): number {
    const { data } = this;
    const index = position >> 3;
    const bits = data[index] | (data[index + 1] << 8) | (data[index + 2] << 16) | (data[index + 3] << 24);
    return bits >>> (position & 7);
  }
}
