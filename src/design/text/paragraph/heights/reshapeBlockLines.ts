import type { LineMetrics, Paragraph } from 'canvaskit-wasm';
import { breakIntoLines } from '../blocks/layOutParagraph';
import { leadOf, type TextBlock } from '../blocks/TextBlock';
import type { LinePiece, SetLines } from './BlockPlacement';
import { isSame } from './isSame';
import { matchShapedLines } from './matchShapedLines';

/** Sets the lines of a paragraph again, those together that move alike; null where they would look otherwise. */
export function reshapeBlockLines(
  block: TextBlock,
  offsets: readonly number[],
  groups: readonly number[][] = groupLines(drawnOffsets(block, offsets)),
  letters = lettersOf(block.paragraph, block.laid.lines),
): LinePiece[] | null {
  const pieces: LinePiece[] = [];
  for (const group of groups) {
    const piece = shapeGroup(block, offsets, group, letters);
    if (piece) {
      pieces.push(piece);
      continue;
    }
    releasePieces(pieces);
    const isSplit = groups.every(({ length }) => length === 1);
    return isSplit || !block.lines?.build
      ? null
      : reshapeBlockLines(
          block,
          offsets,
          drawnOffsets(block, offsets).map((_, line) => [line]),
          letters,
        );
  }
  return pieces;
}

export function releasePieces(pieces: readonly SetLines[] | null | undefined): void {
  for (const { paragraph } of pieces ?? []) paragraph.delete();
}

/** Nothing has to be drawn of an empty last line, such as the one behind the last line break. */
function drawnOffsets({ laid }: TextBlock, offsets: readonly number[]): readonly number[] {
  return (laid.lines.at(-1)?.width ?? 0) > 0 ? offsets : offsets.slice(0, -1);
}

/** Neighbouring lines with the same offset. */
function groupLines(offsets: readonly number[]): number[][] {
  const groups: number[][] = [];
  for (const [line, offset] of offsets.entries()) {
    const group = groups.at(-1);
    if (group && isSame(offset, offsets[group[0]])) group.push(line);
    else groups.push([line]);
  }
  return groups;
}

/** `letters` are those of all its lines: asking the drawing library for them takes longer than setting a line. */
function shapeGroup(
  block: TextBlock,
  offsets: readonly number[],
  group: readonly number[],
  letters: SetLines['letters'],
): LinePiece | null {
  const { laid, lines, length } = block;
  const metrics = laid.lines;
  const isLast = group.at(-1) === metrics.length - 1;
  const start = metrics[group[0]].startIndex;
  const last = group[group.length - 1];
  // The drawing library counts the last line break to the line before it.
  const end = isLast ? leadOf(block).units + length : Math.min(metrics[last].endIndex, metrics[last + 1].startIndex);
  const wanted = lines?.build?.(start, end, group.length, isLast && laid.isCutOff);
  if (!wanted) return null;
  const before = block.spareLines.findIndex(({ key, width }) => key === wanted.key && width === laid.width);
  const [piece] = before < 0 ? [setLines(wanted, laid.width)] : block.spareLines.splice(before, 1);
  // Beside a line that isn't there, signs between two scripts can change sides.
  const shifts = group.flatMap((line, k) => {
    const [from, to] = [piece.letters[k] ?? [], letters[line]];
    return from.slice(0, to.length).map(({ x, y, id }, index) => {
      const target = to[index];
      return { x: target.x - x, y: target.y - y, isSameGlyph: target.id === id };
    });
  });
  const [shift] = shifts;
  const isSound =
    piece.letters.length === group.length &&
    shifts.every(({ x, y, isSameGlyph }) => isSameGlyph && isSame(x, shift.x) && isSame(y, shift.y));
  if (shift && isSound) return { ...piece, x: shift.x, y: shift.y + offsets[group[0]] };
  piece.paragraph.delete();
  return null;
}

function setLines({ key, set }: { key: string; set(): Paragraph }, width: number): SetLines {
  const paragraph = set();
  breakIntoLines(paragraph, width);
  return { key, width, paragraph, letters: lettersOf(paragraph, paragraph.getLineMetrics()) };
}

function lettersOf(paragraph: Paragraph, metrics: readonly LineMetrics[]): SetLines['letters'] {
  return matchShapedLines(paragraph, metrics).map((line) =>
    (line?.runs ?? []).flatMap(({ glyphs, positions }) =>
      Array.from(glyphs, (id, index) => ({ id, x: positions[2 * index], y: positions[2 * index + 1] })),
    ),
  );
}
