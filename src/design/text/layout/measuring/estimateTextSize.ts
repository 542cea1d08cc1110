/*
 * Sizes a text by wrapping each of its paragraphs separately: the widest one gives the width, and
 * their line counts add up to the height.
 */
import type { DesignNode, Size } from '#design/scene';
import { displayedText } from '../../displayed/displayedText';
import { cssFont } from '../../measure/cssFont';
import { layoutPreparedLines } from '../../measure/layoutPreparedLines';
import { prepareText } from '../../measure/prepareText';

/** About how large a text is: with the page's own fonts, or by the number of its letters where there is no page. */
export function estimateTextSize(node: DesignNode, maxWidth = ownLimit(node)): Size {
  const lineHeight = node.lineHeight ?? node.fontSize * 1.2;
  const hasPage = typeof document !== 'undefined' || typeof OffscreenCanvas !== 'undefined';
  let width = 0;
  let lines = 0;
  for (const line of displayedText(node).split('\n')) {
    const { lineCount, reach } = hasPage
      ? measureLine(line, cssFont(node), maxWidth)
      : countLetters(line, node, maxWidth);
    width = Math.max(width, reach);
    // An empty paragraph still takes up a line, and without a width limit `countLetters` answers 0
    // lines, as anything divided by infinity does.
    lines += Math.max(1, lineCount);
  }
  // `countLetters` gives the reach before wrapping, so it can exceed the limit.
  return { width: Math.min(width, maxWidth), height: lines * lineHeight };
}

function ownLimit({ textAutoResize, maxWidth }: DesignNode): number {
  // A missing or zero `maxWidth` means no limit.
  return (textAutoResize === 'WIDTH_AND_HEIGHT' && maxWidth) || Number.POSITIVE_INFINITY;
}

interface EstimatedLine {
  readonly lineCount: number;
  readonly reach: number;
}

function measureLine(text: string, font: string, maxWidth: number): EstimatedLine {
  const { lineCount, lines } = layoutPreparedLines(prepareText(text, font, { whiteSpace: 'pre-wrap' }), maxWidth, 0);
  // The 0 keeps the reach from being -Infinity where there are no lines.
  return { lineCount, reach: Math.max(0, ...lines.map(({ width }) => width)) };
}

function countLetters({ length }: string, { fontSize }: DesignNode, maxWidth: number): EstimatedLine {
  // Ten letters at size 20 reach 120, which in a width of 50 makes 3 lines.
  const reach = length * fontSize * 0.6;
  return { lineCount: Math.ceil(reach / Math.max(maxWidth, 1)), reach };
}
