import type { Paragraph } from 'canvaskit-wasm';
import type { LaidParagraph, TextBlock } from './TextBlock';

/** What stands for a paragraph that has no lines yet. */
export const notLaid: LaidParagraph = { width: -1, height: 0, longestLine: 0, lines: [], isCutOff: false };

/** Breaks a paragraph into lines, unless it lies in this width already. */
export function layOutParagraph(block: TextBlock, width: number): void {
  if (block.laid.width === width) return;
  if (block.rebuildFor) {
    const paragraph = block.rebuildFor(width, block.cap);
    block.paragraph.delete();
    block.paragraph = paragraph;
  }
  block.laid = layOut(block.paragraph, width);
}

/** The width of a box and that of its word are rounded differently. A word for which a box was made stays whole. */
const hair = 0.01;

export function breakIntoLines(paragraph: Paragraph, width: number): void {
  paragraph.layout(width + hair);
}

function layOut(paragraph: Paragraph, width: number): LaidParagraph {
  breakIntoLines(paragraph, width);
  return {
    width,
    height: paragraph.getHeight(),
    longestLine: paragraph.getLongestLine(),
    lines: paragraph.getLineMetrics(),
    isCutOff: paragraph.didExceedMaxLines(),
  };
}
