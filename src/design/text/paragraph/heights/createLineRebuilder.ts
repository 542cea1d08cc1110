/*
 * Prepares what is needed to set some lines of a paragraph again as paragraphs of their own. The
 * builder cuts characters and styles out of the node and shapes them with the same place and look;
 * the line heights and the empty line's box tell how high each line must be. Offsets given and
 * taken are those of the paragraph, which only match the node's text while both have the same
 * length.
 */
import type { DesignNode } from '#design/scene';
import { releasing } from '#platform/drawing';
import { displayedText } from '../../displayed/displayedText';
import { sliceStyleRuns } from '../blocks/sliceStyleRuns';
import { paragraphInputs } from '../paragraphInputs';
import { buildShapedParagraph, type ParagraphPlace } from '../shaping/buildShapedParagraph';
import type { TextContext, TextLook } from '../TextContext';
import { UNBOUNDED_WIDTH } from '../textLimits';
import type { LineRebuilder } from './BlockPlacement';

/** Lets the lines of a paragraph be set apart; null where the text is shown with other characters than it has. */
export function createLineRebuilder(
  context: TextContext,
  node: DesignNode,
  look: TextLook,
  { isUniform, firstLineIndent = 0, ...place }: ParagraphPlace & { readonly isUniform: boolean },
): LineRebuilder | null {
  const { text, styleRuns, textAlignHorizontal } = node;
  if (displayedText(node).length !== text.length) return null;
  // An indented first line puts one place before the text, so paragraph offsets 1 to 6 are
  // characters 0 to 5.
  const lead = firstLineIndent > 0 ? 1 : 0;
  const isJustified = textAlignHorizontal === 'JUSTIFIED';
  const commonKey = JSON.stringify([paragraphInputs(node), context.writtenLanguage]);
  const build: LineRebuilder['build'] = (start, end, maxLines, isTruncated) => {
    const from = Math.max(0, start - lead);
    // What follows a justified line makes it reach the edge.
    const to = isJustified ? text.length : end - lead;
    const piece = { ...node, text: text.slice(from, to), styleRuns: sliceStyleRuns(styleRuns, from, to) };
    const options = {
      ...place,
      firstLineIndent: start === 0 ? firstLineIndent : 0,
      truncation: { ...((isTruncated || isJustified) && { maxLines }), ...(isTruncated && { ellipsis: '…' }) },
    };
    return {
      key: JSON.stringify([commonKey, piece.text, piece.styleRuns, options]),
      // Shaping waits until this is called, so pieces can be compared by key alone.
      set: () => buildShapedParagraph(context, piece, look, options),
    };
  };
  return {
    isUniform,
    hasFixedLines: place.hasFixedLines ?? false,
    emptyLine: () =>
      releasing((own) => {
        const line = own(buildShapedParagraph(context, { ...node, text: ' ', lineHeight: null, styleRuns: [] }, look));
        line.layout(UNBOUNDED_WIDTH);
        const [{ ascent, descent }] = line.getLineMetrics();
        const height = Math.round(node.lineHeight ?? ascent + descent);
        // Spare height is shared equally above and below: ascent 15 and descent 5 in a height of
        // 30 put the baseline at 20.
        return { height, ascent: (height - ascent - descent) / 2 + ascent };
      }),
    heights: lineHeights(node).map((range) => ({ ...range, start: range.start + lead, end: range.end + lead })),
    build: node.leadingTrim === 'CAP_HEIGHT' ? null : build,
  };
}

/**
 * Runs must be in order; the gaps between them take the node's height, and neighbours of equal
 * height merge. Ten characters at 20 with a run of 30 from 3 to 5 give 0 to 3, 3 to 5 and 5 to 10.
 */
function lineHeights({ text, styleRuns, lineHeight }: DesignNode) {
  const ranges: { start: number; end: number; lineHeight: number | null }[] = [];
  const add = (start: number, end: number, height: number | null) => {
    if (end <= start) return;
    const last = ranges.at(-1);
    if (last?.lineHeight === height) last.end = end;
    else ranges.push({ start, end, lineHeight: height });
  };
  let end = 0;
  for (const { start, length, style } of styleRuns) {
    add(end, start, lineHeight);
    end = start + length;
    add(start, end, 'lineHeight' in style ? (style.lineHeight ?? null) : lineHeight);
  }
  add(end, text.length, lineHeight);
  return ranges;
}
