/*
 * Collects the unpacked bytes of all frames in one buffer that is allocated once and never grows.
 * The caller opens a frame with its declared size, adds bytes by copying, filling or repeating,
 * and then closes it. Each addition first moves the shared write position, which may not pass the
 * end of the open frame, and closing demands that it stands exactly there.
 */
import { tooLarge } from '../inflateBounded';
import { damagedBlock } from './zstdFrames';

/** Takes what frames unpack to, which may be no longer than they declared. */
export class ZstdOutput {
  readonly bytes: Uint8Array;
  private length = 0;
  /**
   * Repetitions can't reach back before this position, so a frame never takes bytes from the one
   * before it.
   */
  private frameStart = 0;
  private frameEnd = 0;

  constructor(size: number) {
    this.bytes = new Uint8Array(size);
  }

  beginFrame(size: number): void {
    this.frameStart = this.length;
    this.frameEnd = this.length + size;
  }

  endFrame(): void {
    if (this.length !== this.frameEnd) throw new Error(damagedBlock);
  }

  append(source: Uint8Array, start: number, end: number): void {
    const target = this.advance(end - start);
    if (end - start > 32) this.bytes.set(source.subarray(start, end), target);
    else for (let k = start; k < end; k++) this.bytes[target + k - start] = source[k];
  }

  fill(byte: number, length: number): void {
    const target = this.advance(length);
    this.bytes.fill(byte, target, target + length);
  }

  /** Adds what begins `distance` bytes back. It may reach into what is being added. */
  repeat(distance: number, length: number): void {
    const { bytes } = this;
    const target = this.advance(length);
    const source = target - distance;
    if (distance < 1 || source < this.frameStart) throw new Error(damagedBlock);
    // `copyWithin` copies the source as it was before the call, so a source that overlaps the
    // target has to go byte by byte. With distance 1 and length 5 after an "A", each step reads
    // the "A" that the step before wrote, which gives "AAAAA".
    if (length > 32 && distance >= length) bytes.copyWithin(target, source, source + length);
    else for (let k = 0; k < length; k++) bytes[target + k] = bytes[source + k];
  }

  /**
   * Returns the position before the move, which is where the caller writes. The check comes before
   * any byte of the addition is written.
   */
  private advance(length: number): number {
    const start = this.length;
    this.length += length;
    if (this.length > this.frameEnd) throw new Error(tooLarge);
    return start;
  }
}
