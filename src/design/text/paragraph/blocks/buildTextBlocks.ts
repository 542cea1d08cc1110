/*
 * Splits a text at its line breaks and turns each paragraph into a block that can be measured, cut
 * off and drawn by itself. What holds for the whole text is worked out once; then each paragraph
 * gets a key, and a block with the same key is taken from the previous layout instead of being
 * shaped again. Running offsets tie the blocks to the shown text. New blocks are not placed yet:
 * the returned layout does that and releases them in the end.
 */
import type { Paragraph } from 'canvaskit-wasm';
import { utf8Length } from '#basics';
import {
  type DesignNode,
  getParagraph,
  listMarkers,
  orderedListWidth,
  paragraphValue,
  resolveTextDirection,
  splitLines,
} from '#design/scene';
import { countsLastSpaces, displayedText, keepLastSpaces } from '../../displayed/displayedText';
import { styleAt } from '../../styles/styleAt';
import { createLineRebuilder } from '../heights/createLineRebuilder';
import { hasOneFont } from '../heights/hasOneFont';
import { needsFixedLines } from '../heights/needsFixedLines';
import { paragraphInputs } from '../paragraphInputs';
import { buildShapedParagraph } from '../shaping/buildShapedParagraph';
import { justifiedToWidth } from '../shaping/justifiedToWidth';
import { hasTornLetters } from '../shaping/unspacedWords';
import type { TextContext, TextLook } from '../TextContext';
import { truncationOptions } from '../textLimits';
import { buildListMarker } from './buildListMarker';
import { notLaid } from './layOutParagraph';
import { sliceStyleRuns } from './sliceStyleRuns';
import type { ListMarkerText, TextBlock } from './TextBlock';
import { releaseBlocks, TextBlockLayout } from './TextBlockLayout';

/** Sets each paragraph of a text by itself, for lists, indents and spacing. Those that are as in `previous` are taken from there. */
export function buildTextBlocks(
  context: TextContext,
  node: DesignNode,
  look: TextLook,
  previous?: TextBlockLayout,
): TextBlockLayout {
  const blocks: TextBlock[] = [];
  try {
    for (const block of textBlocks(context, node, look, previous)) blocks.push(block);
  } catch (error) {
    // This includes blocks taken from `previous`, since that layout no longer deletes what it has
    // handed over.
    releaseBlocks(blocks);
    throw error;
  }
  return new TextBlockLayout(context.drawing, blocks, truncationOptions(node).maxLines);
}

function* textBlocks(
  context: TextContext,
  node: DesignNode,
  look: TextLook,
  previous?: TextBlockLayout,
): Generator<TextBlock> {
  const { text, styleRuns, textParagraphs } = node;
  const items = listMarkers(text, textParagraphs);
  const itemsByParagraph = new Map(items.map((item) => [item.paragraph, item]));
  const digits = orderedListWidth(items);
  const isRtl = resolveTextDirection(node) === 'RTL';
  const { maxLines, ellipsis } = truncationOptions(node);
  const paragraphs = splitLines(text);
  const isUniform = hasOneFont(node);
  const hasFixedLines = needsFixedLines(node);
  // The direction is settled once from the whole node, so a paragraph of digits alone runs the
  // same way as its neighbours.
  const plainNode: DesignNode = { ...node, textDirection: isRtl ? 'RTL' : 'LTR' };
  const commonKey = JSON.stringify([paragraphInputs(plainNode), maxLines, context.writtenLanguage]);
  let start = 0;
  let utf8Start = 0;
  for (const [index, source] of paragraphs.entries()) {
    const isEmpty = source.start === source.end;
    const own = text.slice(source.start, source.end);
    const isFollowed = index < paragraphs.length - 1;
    const record: DesignNode = {
      ...plainNode,
      text: isEmpty ? ' ' : countsLastSpaces(node) ? keepLastSpaces(own, isFollowed) : own,
      // An empty line looks like the line break that ends it.
      styleRuns: sliceStyleRuns(styleRuns, source.start, isEmpty ? source.start + 1 : source.end),
    };
    // The space that is set for an empty paragraph is no part of the text, so it must not count in
    // the length or the offsets.
    const shown = isEmpty ? '' : displayedText(record);
    const item = itemsByParagraph.get(index);
    // A list item stands in by its inset instead, and a negative indent counts as none.
    const leadWidth = item ? 0 : Math.max(0, paragraphValue(node, index, 'paragraphIndent'));
    // All of this goes into the key: when a paragraph is added at the end, the former last one
    // loses `isLast` and is shaped again.
    const place = {
      firstLineIndent: leadWidth,
      isFirst: index === 0,
      isLast: index === paragraphs.length - 1,
      hasFixedLines,
    };
    const build = (lines?: number, aligned = record) =>
      buildShapedParagraph(context, aligned, look, {
        ...place,
        truncation: lines === undefined ? {} : { maxLines: lines, ...(ellipsis && { ellipsis }) },
      });
    const list = item && {
      marker: item.marker,
      listType: item.listType,
      level: item.level,
      digits,
      style: styleAt(styleRuns, paragraphs[item.groupStart].start),
    };
    // Holds no offsets, so paragraphs below an edit are still found and merely get a new start. A
    // list item whose number changes has another marker and so another key.
    const key = JSON.stringify([commonKey, record.text, isEmpty, record.styleRuns, place, list]);
    // Each block can be taken only once, so two equal paragraphs need two blocks in `previous`, or
    // the second is shaped anew.
    const shaped =
      previous?.takeBlock(key) ??
      shapeBlock(() => build(maxLines), list && (() => buildListMarker(context, node, look, list)));
    // A taken block keeps its measured lines and its cap, by which the layout can tell that a
    // paragraph cut off for 2 lines now has room for 4. Offsets and the space before it come from
    // the present text.
    yield {
      key,
      start,
      utf8Start,
      leadWidth,
      isEmpty,
      isRtl,
      length: shown.length,
      paragraph: shaped.paragraph,
      inset: shaped.inset,
      marker: shaped.marker,
      laid: shaped.laid ?? notLaid,
      cap: shaped.cap ?? maxLines ?? Number.POSITIVE_INFINITY,
      spaceBefore: index ? spaceAfter(node, index - 1) : 0,
      ...spacingAround(record, isRtl),
      lines: createLineRebuilder(context, record, look, { ...place, isUniform }),
      rebuild: maxLines === undefined ? null : build,
      rebuildFor: maxLines === undefined ? null : justifiedToWidth(record, (aligned, lines) => build(lines, aligned)),
      x: 0,
      y: 0,
      isVisible: true,
      placement: null,
      spareLines: shaped.spareLines ?? [],
    };
    // The line break counts as one character and one byte: after "Привіт" at the start, the next
    // paragraph begins at 7, and in UTF-8 at 13.
    start += shown.length + 1;
    utf8Start += utf8Length(shown) + 1;
  }
}

type ShapedBlock = Pick<TextBlock, 'paragraph' | 'marker' | 'inset'> &
  Partial<Pick<TextBlock, 'cap' | 'laid' | 'spareLines'>>;

function shapeBlock(
  build: () => Paragraph,
  buildMarker?: () => { marker: ListMarkerText; inset: number },
): ShapedBlock {
  // Nobody else holds this paragraph yet, so it has to be released here if the marker fails.
  const paragraph = build();
  try {
    return { paragraph, marker: null, inset: 0, ...buildMarker?.() };
  } catch (error) {
    paragraph.delete();
    throw error;
  }
}

/** How the letter spacing of the first letter moves a text. */
export function spacingAround(
  { text, letterSpacing: common, styleRuns: [first], textAlignHorizontal }: DesignNode,
  isRtl: boolean,
): Pick<TextBlock, 'letterSpacing' | 'letterShift'> {
  // Only a run that begins at the first character can replace the common spacing.
  const own = first?.start === 0 ? first.style.letterSpacing : undefined;
  const letterSpacing = joinedScripts.test(text) || hasTornLetters(text) ? 0 : (own ?? common);
  // From right to left the sides are mirrored, and justified lines count as lines on the right.
  const side = isRtl ? otherSides[textAlignHorizontal] : textAlignHorizontal;
  // Lines on the left begin with half of it. The others end behind all of it, for which there is room unless it is negative.
  const overhang = Math.min(0, letterSpacing);
  // A spacing of 4 moves lines on the left by −2 and the centred and right ones not at all. A
  // spacing of −4 moves them by 2 on the left, −2 in the middle and −4 on the right.
  const shifts = { LEFT: -letterSpacing / 2, JUSTIFIED: -letterSpacing / 2, CENTER: overhang / 2, RIGHT: overhang };
  return { letterSpacing, letterShift: shifts[side] };
}

const otherSides = { LEFT: 'RIGHT', JUSTIFIED: 'RIGHT', CENTER: 'CENTER', RIGHT: 'LEFT' } as const;

/** The drawing library keeps their letters together. */
const joinedScripts = /\p{Script=Arabic}|\p{Script=Syriac}|\p{Script=Nko}|\p{Script=Mongolian}/u;

/** The space below a paragraph; between two list items it is their own. */
function spaceAfter(node: DesignNode, index: number): number {
  const isListed = (paragraph: number) => getParagraph(node.textParagraphs, paragraph).listType !== 'NONE';
  return paragraphValue(node, index, isListed(index) && isListed(index + 1) ? 'listSpacing' : 'paragraphSpacing');
}
