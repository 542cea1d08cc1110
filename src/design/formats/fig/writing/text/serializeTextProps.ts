/*
 * Gathers the fields of a text node for its font, words, layout, paragraphs and decoration into
 * one record. Many fields are left out while the node has their plain value, which keeps the
 * record short. The words and the derived layout come from helpers that get the same context, and
 * the layout is built only if that context has font digests.
 */
import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { fillToKiwiPaint } from '../look/figPaints';
import { buildDerivedTextData } from './buildDerivedTextData';
import { buildTextData } from './buildTextData';
import { applyFontFeatures, figFontName, variationToFig } from './fontFields';
import { figLength, pixels } from './runStyles';

/** All that a text is beyond its box and its paints. */
export function serializeTextProps(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { fontVariations, textCase, maxLines, leadingTrim } = node;
  // Files don't know texts that are cut off at their box this way.
  const textAutoResize = node.textAutoResize === 'TRUNCATE' ? 'NONE' : node.textAutoResize;
  // The order of the spreads counts: both kinds of ligatures start as true, and the node's
  // features come after them, so that a disabled LIGA ends as false.
  return {
    fontSize: node.fontSize,
    fontName: figFontName(node),
    textData: buildTextData(context, node),
    ...(fontVariations.length > 0 && { fontVariations: fontVariations.map(variationToFig) }),
    textAutoResize,
    textAlignHorizontal: node.textAlignHorizontal,
    textAlignVertical: node.textAlignVertical,
    textUserLayoutVersion: 4,
    textExplicitLayoutVersion: 1,
    textBidiVersion: 1,
    textDecorationSkipInk: node.textDecorationSkipInk,
    fontVariantCommonLigatures: true,
    fontVariantContextualLigatures: true,
    ...applyFontFeatures(node.fontFeatures),
    fontVersion: '',
    emojiImageSet: 'APPLE',
    ...(textCase !== 'ORIGINAL' && { textCase }),
    ...(node.textTruncation === 'ENDING' && { textTruncation: 'ENDING' }),
    ...(maxLines !== null && { maxLines }),
    ...writeParagraphs(node),
    ...(context.fontDigestMap && { derivedTextData: buildDerivedTextData(context, node, context.fontDigestMap) }),
    ...(leadingTrim !== 'NONE' && { leadingTrim }),
    lineHeight: figLength(node.lineHeight),
    letterSpacing: pixels(node.letterSpacing),
    ...writeDecoration(node),
  };
}

/**
 * Only an exact 0 or false is left out, so a negative indent is written like any other.
 */
function writeParagraphs({ paragraphSpacing, paragraphIndent, listSpacing, hangingList }: DesignNode): Fig.NodeChange {
  return {
    ...(paragraphSpacing !== 0 && { paragraphSpacing }),
    ...(paragraphIndent !== 0 && { paragraphIndent }),
    ...(listSpacing !== 0 && { listSpacing }),
    ...(hangingList && { hangingList }),
  };
}

function writeDecoration(node: DesignNode): Fig.NodeChange {
  const { textDecoration, textDecorationStyle, textDecorationThickness, textUnderlineOffset } = node;
  // Here null leaves out the thickness or offset, while in a run it becomes 100 percent, since a
  // run may have to override a length of its node. A thickness of 0 is written as 0 pixels. The
  // style doesn't depend on there being a decoration: NONE with a style other than SOLID still
  // writes that style.
  return {
    ...(textDecoration !== 'NONE' && { textDecoration }),
    ...(textDecorationStyle !== 'SOLID' && { textDecorationStyle }),
    ...(textDecorationThickness !== null && { textDecorationThickness: pixels(textDecorationThickness) }),
    ...(textUnderlineOffset !== null && { textUnderlineOffset: pixels(textUnderlineOffset) }),
    ...(node.textDecorationFills.length > 0 && {
      textDecorationFillPaints: node.textDecorationFills.map(fillToKiwiPaint),
    }),
  };
}
