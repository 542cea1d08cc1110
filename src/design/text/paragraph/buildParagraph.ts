import { type DesignNode, hasListParagraphs, hasParagraphSpacing, resolveTextDirection } from '#design/scene';
import { displayedText } from '../displayed/displayedText';
import { writtenLanguage } from '../fonts/fallbacks/scripts';
import { buildTextBlocks, spacingAround } from './blocks/buildTextBlocks';
import { notLaid } from './blocks/layOutParagraph';
import { TextBlockLayout } from './blocks/TextBlockLayout';
import { createLineRebuilder } from './heights/createLineRebuilder';
import { hasOneFont } from './heights/hasOneFont';
import { needsFixedLines } from './heights/needsFixedLines';
import { buildShapedParagraph } from './shaping/buildShapedParagraph';
import { justifiedToWidth } from './shaping/justifiedToWidth';
import type { TextContext, TextLook } from './TextContext';
import { textLayoutWidth } from './textLimits';

/**
 * Sets the text of a node in its own width. The caller releases it with `delete`. `previous` is the same text before an edit, in the same look;
 * it can't be used any more.
 */
export function buildParagraph(
  textContext: TextContext,
  node: DesignNode,
  look: TextLook = {},
  previous?: TextBlockLayout,
): TextBlockLayout {
  const context = { ...textContext, writtenLanguage: writtenLanguage(node.text) };
  const layout = needsBlocks(node)
    ? buildTextBlocks(context, node, look, previous)
    : buildPlainText(context, node, look, previous);
  try {
    layOutInNode(layout, node);
  } catch (error) {
    layout.delete();
    throw error;
  }
  return layout;
}

/** Lays a text out as it lies in its node. */
export function layOutInNode(layout: TextBlockLayout, node: DesignNode): void {
  layout.layout(textLayoutWidth(node));
  // What is centred goes by the width that the text has.
  if (node.textAutoResize === 'WIDTH_AND_HEIGHT') {
    layout.layout(Math.max(node.width || 1, Math.ceil(layout.getLongestLine())));
  }
}

function needsBlocks(node: DesignNode): boolean {
  const { paragraphSpacing, paragraphIndent, textParagraphs } = node;
  return (
    // Its caret needs a line.
    !node.text ||
    hasListParagraphs(node) ||
    paragraphSpacing !== 0 ||
    paragraphIndent !== 0 ||
    textParagraphs.some(hasParagraphSpacing)
  );
}

/** All paragraphs in one. */
function buildPlainText(
  context: TextContext,
  node: DesignNode,
  look: TextLook,
  previous?: TextBlockLayout,
): TextBlockLayout {
  const isRtl = resolveTextDirection(node) === 'RTL';
  const hasFixedLines = needsFixedLines(node);
  const block = {
    paragraph: buildShapedParagraph(context, node, look, { hasFixedLines }),
    start: 0,
    length: displayedText(node).length,
    utf8Start: 0,
    leadWidth: 0,
    isEmpty: false,
    inset: 0,
    isRtl,
    spaceBefore: 0,
    ...spacingAround(node, isRtl),
    marker: null,
    // Its first letter can be in a line that is set apart from the others.
    lines: createLineRebuilder(context, { ...node, textDirection: isRtl ? 'RTL' : 'LTR' }, look, {
      isUniform: hasOneFont(node),
      hasFixedLines,
    }),
    rebuild: null,
    rebuildFor: justifiedToWidth(node, (aligned) => buildShapedParagraph(context, aligned, look, { hasFixedLines })),
    laid: notLaid,
    cap: Number.POSITIVE_INFINITY,
    x: 0,
    y: 0,
    isVisible: true,
    placement: null,
    spareLines: previous?.takeLines() ?? [],
  };
  return new TextBlockLayout(context.drawing, [block]);
}
