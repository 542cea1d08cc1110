/*
 * Joins the metrics of the blocks' lines into one list, in the places and indices of the whole
 * text. Heights and offsets of a placement go before the measured ones, and the lead is taken off
 * a block's first line.
 */
import type { LineMetrics } from 'canvaskit-wasm';
import { endsInEmptyLine } from './linePlaces';
import type { TextBlock } from './TextBlock';
import { toTextIndex } from './toTextIndex';

/** All lines of the text, from top to bottom, and the first one of each block. */
export function collectLines(blocks: readonly TextBlock[]): {
  lines: LineMetrics[];
  firstLines: Map<TextBlock, number>;
} {
  const lines: LineMetrics[] = [];
  const firstLines = new Map<TextBlock, number>();
  for (const block of blocks) {
    firstLines.set(block, lines.length);
    const metrics = block.laid.lines;
    // The line feed is counted to both last lines. For `ab\n` the empty line therefore starts at
    // its own end, and the line above ends one character earlier. With -1, neither case below
    // matches an index.
    const emptyLine = endsInEmptyLine(block) ? metrics.length - 1 : -1;
    for (const [index, metric] of metrics.entries()) {
      // The line feed between two blocks is in neither paragraph, so the last line of the upper
      // block has to count it.
      const endsParagraph = index === metrics.length - 1 && block !== blocks.at(-1);
      const lead = index ? 0 : block.leadWidth;
      const box = block.placement?.boxes[index];
      lines.push({
        ...metric,
        ...(box && { ascent: box.ascent, descent: box.height - box.ascent, height: box.height }),
        startIndex: toTextIndex(block, index === emptyLine ? metric.endIndex : metric.startIndex),
        endIndex: toTextIndex(block, index === emptyLine - 1 ? metric.endIndex - 1 : metric.endIndex),
        endExcludingWhitespaces: toTextIndex(block, metric.endExcludingWhitespaces),
        endIncludingNewline: endsParagraph
          ? block.start + block.length + 1
          : toTextIndex(block, metric.endIncludingNewline),
        isHardBreak: endsParagraph || metric.isHardBreak,
        width: block.isEmpty ? 0 : metric.width - lead,
        left: metric.left + block.x + (block.isRtl ? 0 : lead),
        baseline: metric.baseline + block.y + (block.placement?.offsets[index] ?? 0),
        lineNumber: lines.length,
      });
    }
  }
  return { lines, firstLines };
}
