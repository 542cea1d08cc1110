/*
 * Takes the shaped lines of one block from its paragraph's own places to those of the whole text.
 * Each line goes down by the block's `y` and its own offset, and byte offsets start from
 * `utf8Start`.
 */
import type { GlyphRun, ShapedLine } from 'canvaskit-wasm';
import { matchShapedLines } from '../heights/matchShapedLines';
import { leadOf, type TextBlock } from './TextBlock';

/** The letters of a block's lines, in places of the whole text. What they call offsets counts the bytes of its UTF-8 form. */
export function shapedLinesOf(block: TextBlock): ShapedLine[] {
  const { paragraph, placement, utf8Start, isEmpty } = block;
  const { bytes } = leadOf(block);
  // Bytes of the lead are not in the text. Offsets within it fall on the block's first byte.
  const toUtf8 = (offset: number) => (isEmpty ? utf8Start : utf8Start + Math.max(0, offset - bytes));
  const metrics = block.laid.lines;
  // A line without a shaped match gets an empty range here, where the line before it ended.
  let last = utf8Start;
  return matchShapedLines(paragraph, metrics).map((line, index) => {
    const shift = block.y + (placement?.offsets[index] ?? 0);
    if (!line) {
      const { baseline, ascent, descent } = metrics[index];
      return {
        textRange: { first: last, last },
        top: baseline - ascent + shift,
        bottom: baseline + descent + shift,
        baseline: baseline + shift,
        runs: [],
      };
    }
    last = toUtf8(line.textRange.last);
    return {
      textRange: { first: toUtf8(line.textRange.first), last },
      top: line.top + shift,
      bottom: line.bottom + shift,
      baseline: line.baseline + shift,
      runs: isEmpty ? [] : line.runs.map((run) => movedRun(run, block.x, shift, toUtf8)),
    };
  });
}

/**
 * Positions alternate between x and y, so even entries move by `x` and odd ones by `y`.
 */
function movedRun(run: GlyphRun, x: number, y: number, toUtf8: (offset: number) => number): GlyphRun {
  return {
    ...run,
    positions: run.positions.map((value, index) => value + (index % 2 ? y : x)),
    offsets: run.offsets.map(toUtf8),
  };
}
