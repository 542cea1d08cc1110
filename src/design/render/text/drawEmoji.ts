import type { DesignNode } from '#design/scene';
import type { TextLook } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import type { StoredGlyph } from './storedGlyphs';

/** Draws an emoji in its place on the path of its text. Until a font with it has come, the place stays empty. */
export function drawEmoji(
  { canvas, renderer, graph }: DrawContext,
  node: DesignNode,
  { emoji, matrix }: { readonly emoji: string } & Pick<StoredGlyph, 'matrix'>,
  look: TextLook,
): void {
  const { texts } = renderer;
  // It asks for the font, and has the text drawn anew when that comes.
  texts.nodeFontReadiness(node);
  const alone: DesignNode = Object.assign({ ...node }, plain, { id: `${node.id} ${emoji}`, text: emoji });
  const { layout } = texts.preparedParagraph(alone, { ...look, documentColorSpace: graph.documentColorSpace });
  const [line] = layout.getShapedLines();
  if (!line || layout.unresolvedCodepoints().length) return;
  canvas.save();
  canvas.concat([...matrix]);
  canvas.scale(1 / node.fontSize, -1 / node.fontSize);
  layout.draw(canvas, 0, -line.baseline);
  canvas.restore();
}

const plain = {
  textPathData: null,
  derivedTextGlyphs: null,
  styleRuns: [],
  textParagraphs: [],
  textAlignHorizontal: 'LEFT',
  textDirection: 'LTR',
  textTruncation: 'DISABLED',
  textDecoration: 'NONE',
  paragraphIndent: 0,
  paragraphSpacing: 0,
} satisfies Partial<DesignNode>;
