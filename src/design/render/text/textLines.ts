/*
 * Sets the text anew with the shared fonts and turns the measures of each line into plain numbers.
 * Offsets are found in the displayed text and given back as offsets in the typed one. Both layouts
 * are released at the end, so everything is measured before that.
 */
import type { CanvasKit } from 'canvaskit-wasm';
import type { TextLine } from '#design/formats';
import type { DesignNode } from '#design/scene';
import { buildParagraph, displayedOffsets, displayedText, type TextBlockLayout, textTop } from '#design/text';
import { releasing } from '#platform/drawing';
import { sharedFontProvider } from './sharedFontProvider';

/** Where the canvas breaks a text, and how it fills its lines; nothing for a text on a path. */
export function textLines(drawing: CanvasKit, node: DesignNode): readonly TextLine[] | undefined {
  const text = displayedText(node);
  if (!text || node.textPathData) return undefined;
  const build = (each: DesignNode) => buildParagraph({ drawing, fontProvider: sharedFontProvider(drawing) }, each);
  return releasing((own) => {
    const layout = own(build(node));
    const isJustified = node.textAlignHorizontal === 'JUSTIFIED';
    // Set to the left, the same lines show their width before they are stretched. If a line is 200
    // wide justified and 180 here, with 4 gaps, each gap gets 5 more.
    const loose = isJustified ? own(build({ ...node, textAlignHorizontal: 'LEFT' })) : layout;
    const isCutOff = node.textTruncation === 'ENDING' && layout.didExceedMaxLines();
    const top = textTop(node, layout.getHeight());
    const { toTyped } = displayedOffsets(node);
    const lines = layout.getLineMetrics();
    return lines.map(({ startIndex, endExcludingWhitespaces, endIncludingNewline, left, baseline }, k) => {
      // Spaces at the end of the line are left out; a line without gaps gets 0 instead of a
      // division by zero.
      const gaps = text.slice(startIndex, endExcludingWhitespaces).match(/[ \u00a0]/g)?.length ?? 0;
      const widthIn = (each: TextBlockLayout) => widthOf(each, startIndex, endExcludingWhitespaces);
      return {
        start: toTyped(startIndex),
        end: toTyped(Math.min(text.length, endIncludingNewline)),
        x: left,
        y: baseline + top,
        wordSpacing: isJustified && gaps ? (widthIn(layout) - widthIn(loose)) / gaps : 0,
        ...(isCutOff && k === lines.length - 1 && { ending: '…' }),
      };
    });
  });
}

function widthOf(layout: TextBlockLayout, start: number, end: number): number {
  // A line may come in several rectangles, so their widths are added up.
  return layout.getLineRects(start, end).reduce((sum, { width }) => sum + width, 0);
}
