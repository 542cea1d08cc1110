import { clamp } from '#basics';
import { leadOf, type TextBlock } from './TextBlock';

/** Where an offset of the block's paragraph lies in the text. */
export function toTextIndex(block: TextBlock, offset: number): number {
  return block.start + clamp(offset - leadOf(block).units, 0, block.length);
}
