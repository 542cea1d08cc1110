import {
  type DesignNode,
  getParagraph,
  listMarkers,
  orderedListWidth,
  paragraphValue,
  splitLines,
} from '#design/scene';
import { resolveTextDirection } from '../../direction/resolveTextDirection';
import { displayedText } from '../../displayed/displayedText';
import { createLineRebuilder, hasOneFont } from '../heights/createLineRebuilder';
import { buildShapedParagraph } from '../shaping/buildShapedParagraph';
import type { TextContext, TextLook } from '../TextContext';
import { truncationOptions } from '../textLimits';
import { utf8Length } from '../utf8Length';
import { buildListMarker } from './buildListMarker';
import { sliceStyleRuns } from './sliceStyleRuns';
import type { TextBlock } from './TextBlock';
import { releaseBlocks, TextBlockLayout } from './TextBlockLayout';

/** Sets each paragraph of a text by itself, for lists, indents and spacing. */
export function buildTextBlocks(context: TextContext, node: DesignNode, look: TextLook): TextBlockLayout {
  const blocks: TextBlock[] = [];
  try {
    for (const block of textBlocks(context, node, look)) blocks.push(block);
  } catch (error) {
    releaseBlocks(blocks);
    throw error;
  }
  return new TextBlockLayout(context.drawing, blocks, truncationOptions(node).maxLines);
}

function* textBlocks(context: TextContext, node: DesignNode, look: TextLook): Generator<TextBlock> {
  const { text, styleRuns, textParagraphs } = node;
  const items = listMarkers(text, textParagraphs);
  const itemsByParagraph = new Map(items.map((item) => [item.paragraph, item]));
  const digits = orderedListWidth(items);
  const isRtl = resolveTextDirection(node) === 'RTL';
  const { maxLines, ellipsis } = truncationOptions(node);
  const paragraphs = splitLines(text);
  const isUniform = hasOneFont(node);
  const plainNode: DesignNode = { ...node, textDirection: isRtl ? 'RTL' : 'LTR' };
  let start = 0;
  let utf8Start = 0;
  for (const [index, source] of paragraphs.entries()) {
    const isEmpty = source.start === source.end;
    const record: DesignNode = {
      ...plainNode,
      text: isEmpty ? ' ' : text.slice(source.start, source.end),
      // An empty line looks like the line break that ends it.
      styleRuns: sliceStyleRuns(styleRuns, source.start, isEmpty ? source.start + 1 : source.end),
    };
    const shown = isEmpty ? '' : displayedText(record);
    const item = itemsByParagraph.get(index);
    const leadWidth = item ? 0 : Math.max(0, paragraphValue(node, index, 'paragraphIndent'));
    const place = { firstLineIndent: leadWidth, isFirst: index === 0, isLast: index === paragraphs.length - 1 };
    const build = (lines?: number) =>
      buildShapedParagraph(context, record, look, {
        ...place,
        truncation: lines === undefined ? {} : { maxLines: lines, ...(ellipsis && { ellipsis }) },
      });
    const list =
      item && buildListMarker(context, node, look, item, { groupStart: paragraphs[item.groupStart].start, digits });
    yield {
      paragraph: build(maxLines),
      start,
      length: shown.length,
      utf8Start,
      leadWidth,
      isEmpty,
      inset: list?.inset ?? 0,
      isRtl,
      spaceBefore: index ? spaceAfter(node, index - 1) : 0,
      letterShift: letterShift(record, isRtl),
      marker: list?.marker ?? null,
      lines: createLineRebuilder(context, record, look, { ...place, isUniform }),
      rebuild: maxLines === undefined ? null : build,
      cap: maxLines ?? Number.POSITIVE_INFINITY,
      ...{ x: 0, y: 0, isVisible: true, placement: null },
    };
    start += shown.length + 1;
    utf8Start += utf8Length(shown) + 1;
  }
}

/** What puts the first letter of a text on its edge. */
export function letterShift({ letterSpacing, styleRuns }: DesignNode, isRtl: boolean): number {
  const [first] = styleRuns;
  const spacing = (first?.start === 0 ? first.style.letterSpacing : undefined) ?? letterSpacing;
  return isRtl ? spacing / 2 : -spacing / 2;
}

/** The space below a paragraph; between two list items it is their own. */
function spaceAfter(node: DesignNode, index: number): number {
  const isListed = (paragraph: number) => getParagraph(node.textParagraphs, paragraph).listType !== 'NONE';
  return paragraphValue(node, index, isListed(index) && isListed(index + 1) ? 'listSpacing' : 'paragraphSpacing');
}
