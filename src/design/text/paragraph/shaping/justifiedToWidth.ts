import type { Paragraph } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { displayedText } from '../../displayed/displayedText';

/**
 * How a justified text that may end in an ellipsis is set for a width; null for other texts, which are the same for all widths. Where not one
 * letter has room beside the ellipsis, the text isn't justified: the drawing library breaks on such a line.
 */
export function justifiedToWidth(
  node: DesignNode,
  build: (node: DesignNode, maxLines: number) => Paragraph,
): ((width: number, maxLines: number) => Paragraph) | null {
  if (node.textAlignHorizontal !== 'JUSTIFIED' || node.textTruncation !== 'ENDING') return null;
  const aligned: DesignNode = { ...node, textAlignHorizontal: 'LEFT' };
  const { length } = displayedText(node);
  return (width, maxLines) => {
    const paragraph = build(aligned, maxLines);
    paragraph.layout(width);
    const last = paragraph.getLineMetrics().at(-1);
    if (last && last.startIndex === last.endIndex && last.endIndex < length) return paragraph;
    paragraph.delete();
    return build(node, maxLines);
  };
}
