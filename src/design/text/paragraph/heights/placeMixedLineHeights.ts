import type { CanvasKit, LineMetrics } from 'canvaskit-wasm';
import type { TextBlock } from '../blocks/TextBlock';
import type { BlockPlacement, LineBox } from './BlockPlacement';
import { isSame } from './isSame';
import { releasePieces, reshapeBlockLines } from './reshapeBlockLines';

/**
 * Gives lines of different heights a box each, from one baseline to the next. Answers with the whole height, or null where the lines stand
 * right as they are or can't be moved; then no block has a placement.
 */
export function placeMixedLineHeights(drawing: CanvasKit, blocks: readonly TextBlock[]): number | null {
  if (isUniform(blocks)) return null;
  const lines: { block: TextBlock; metric: LineMetrics; box: LineBox }[] = [];
  for (const block of blocks) {
    for (const metric of block.laid.lines) {
      const box = lineBox(drawing, block, metric);
      if (!box) return null;
      lines.push({ block, metric, box });
    }
  }
  const [first] = lines;
  const isEven = lines.every(({ box }) => isSame(box.height, first.box.height) && isSame(box.ascent, first.box.ascent));
  // The drawing library rounds half a pixel the other way.
  if (!first || (isEven && first.box.height === first.metric.height)) return null;

  const baselines: number[] = [];
  for (const [index, { block, box }] of lines.entries()) {
    const isNewBlock = index > 0 && lines[index - 1].block !== block;
    baselines.push(index ? baselines[index - 1] + box.height + (isNewBlock ? block.spaceBefore : 0) : box.ascent);
  }

  const placements = new Map<TextBlock, { y: number; placement: BlockPlacement }>();
  for (const block of blocks) {
    const from = lines.findIndex((line) => line.block === block);
    const own = lines.filter((line) => line.block === block);
    const y = baselines[from] - own[0].metric.baseline;
    const offsets = own.map(({ metric }, k) => baselines[from + k] - y - metric.baseline);
    const isMoved = offsets.some((offset) => !isSame(offset, offsets[0]));
    const pieces = isMoved ? reshapeBlockLines(block, offsets) : null;
    const last = own.length - 1;
    const boxes = own.map(({ box }) => box);
    const height = baselines[from + last] - boxes[last].ascent + boxes[last].height - y;
    placements.set(block, { y, placement: { height, offsets, boxes, pieces } });
    if (isMoved && !pieces) {
      for (const { placement } of placements.values()) releasePieces(placement.pieces);
      return null;
    }
  }
  for (const [block, { y, placement }] of placements) Object.assign(block, { y, placement });
  const lastLine = lines[lines.length - 1];
  return baselines[lines.length - 1] - lastLine.box.ascent + lastLine.box.height;
}

/** A quick look that saves measuring every line of most texts. */
function isUniform(blocks: readonly TextBlock[]): boolean {
  if (!blocks.every(({ lines }) => lines?.isUniform)) return false;
  if (blocks.every(({ lines }) => lines?.hasFixedLines)) return true;
  const [first, ...rest] = blocks.flatMap(({ laid }) => laid.lines);
  return rest.every(({ ascent, descent }) => isSame(ascent, first.ascent) && isSame(descent, first.descent));
}

/** The tallest letters stand in the middle of their line's box. */
function lineBox(drawing: CanvasKit, block: TextBlock, metric: LineMetrics): LineBox | null {
  const { paragraph, lines } = block;
  const end = Math.max(metric.endIndex, metric.startIndex + 1);
  let height = 0;
  let tallest = { height: 0, ascent: 0 };
  for (const range of lines?.heights ?? []) {
    const from = Math.max(range.start, metric.startIndex);
    const to = Math.min(range.end, end);
    if (from >= to) continue;
    const { RectHeightStyle, RectWidthStyle } = drawing;
    for (const { rect } of paragraph.getRectsForRange(from, to, RectHeightStyle.Tight, RectWidthStyle.Tight)) {
      const [, top, , bottom] = rect;
      const letters = round(bottom - top);
      // An empty last line answers with the line before it.
      if (!(letters > 0) || bottom < metric.baseline) continue;
      height = Math.max(height, Math.round(range.lineHeight ?? letters));
      if (letters > tallest.height) tallest = { height: letters, ascent: round(metric.baseline - top) };
    }
  }
  if (tallest.height > 0) return { height, ascent: (height - tallest.height) / 2 + tallest.ascent };
  return lines?.emptyLine() ?? null;
}

function round(length: number): number {
  return Math.round(length * 10_000) / 10_000;
}
