import { leadOf, type TextBlock } from './TextBlock';

/** Where an offset of the block's paragraph lies in the text. */
export function toTextIndex(block: TextBlock, offset: number): number {
  return block.start + Math.min(Math.max(offset - leadOf(block).units, 0), block.length);
}
