import type { CanvasKit } from 'canvaskit-wasm';
import { offsetAt } from './linePlaces';
import { leadOf, type TextBlock } from './TextBlock';

export interface CaretRect {
  readonly x: number;
  readonly top: number;
  readonly bottom: number;
}

/** The line that stands before a character, or behind the last one. */
export function caretRect(drawing: CanvasKit, block: TextBlock, index: number): CaretRect | null {
  const { paragraph, isEmpty, length, isRtl, leadWidth, x, y } = block;
  if (isEmpty || !length) {
    const [line] = block.laid.lines;
    if (!line) return null;
    const top = y + line.baseline - line.ascent;
    return { x: x + line.left + (isRtl ? line.width - leadWidth : leadWidth), top, bottom: top + line.height };
  }
  const offset = Math.max(0, index - block.start);
  const isBehind = offset >= length;
  const lead = leadOf(block).units;
  // A letter and its accents, or both halves of an emoji, have one place.
  const character = paragraph.getGlyphInfoAt(lead + Math.min(offset, length - 1))?.graphemeClusterTextRange;
  if (!character) return null;
  const { RectHeightStyle, RectWidthStyle, TextDirection } = drawing;
  const rects = paragraph.getRectsForRange(character.start, character.end, RectHeightStyle.Max, RectWidthStyle.Tight);
  const found = isBehind ? rects.at(-1) : rects[0];
  if (!found) return null;
  const [left, top, right, bottom] = found.rect;
  const down = y + offsetAt(block, (top + bottom) / 2);
  const isOnRight = (found.dir === TextDirection.RTL) !== isBehind;
  return { x: x + (isOnRight ? right : left), top: top + down, bottom: bottom + down };
}
