import type { CanvasKit } from 'canvaskit-wasm';
import { endsInEmptyLine, offsetAt } from './linePlaces';
import { leadOf, type TextBlock } from './TextBlock';
import { visibleRects } from './visibleRects';

export interface CaretRect {
  readonly x: number;
  readonly top: number;
  readonly bottom: number;
}

/** A place in a text. Where a line goes on in the next one, both have the same place between them. */
export interface CaretPlace {
  readonly index: number;
  /** The caret stands at the end of the upper line. */
  readonly isAtLineEnd: boolean;
}

/** The line that stands before a character, or behind the one before: the last one of its line or of the text. */
export function caretRect(drawing: CanvasKit, block: TextBlock, { index, isAtLineEnd }: CaretPlace): CaretRect | null {
  const { paragraph, isEmpty, length, x, y } = block;
  const offset = Math.max(0, index - block.start);
  const isBehind = isAtLineEnd || offset >= length;
  if (isEmpty || !length || (offset >= length && endsInEmptyLine(block))) return inEmptyLine(block);
  const lead = leadOf(block).units;
  // A letter and its accents, or both halves of an emoji, have one place.
  const character = paragraph.getGlyphInfoAt(
    lead + (isBehind ? Math.min(offset, length) - 1 : offset),
  )?.graphemeClusterTextRange;
  if (!character) return null;
  const { RectWidthStyle, TextDirection } = drawing;
  const rects = visibleRects(drawing, (heightStyle) =>
    paragraph.getRectsForRange(character.start, character.end, heightStyle, RectWidthStyle.Tight),
  );
  const found = isBehind ? rects.at(-1) : rects[0];
  if (!found) return null;
  const [left, top, right, bottom] = found.rect;
  const down = y + offsetAt(block, (top + bottom) / 2);
  const isOnRight = (found.dir === TextDirection.RTL) !== isBehind;
  return { x: x + (isOnRight ? right : left), top: top + down, bottom: bottom + down };
}

/** Where the first letter of its last line will come. */
function inEmptyLine({ laid, placement, isRtl, leadWidth, x, y }: TextBlock): CaretRect | null {
  const index = laid.lines.length - 1;
  const line = laid.lines[index];
  if (!line) return null;
  const { ascent, height } = placement?.boxes[index] ?? line;
  const top = y + line.baseline + (placement?.offsets[index] ?? 0) - ascent;
  const lead = index ? 0 : leadWidth;
  return { x: x + line.left + (isRtl ? line.width - lead : lead), top, bottom: top + height };
}
