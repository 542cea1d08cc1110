import type { DesignNode } from '#design/scene';
import type { TextLook } from '#design/text';
import type { DrawContext, TextScene } from '../core/DrawContext';
import type { StoredGlyph } from './storedGlyphs';

export interface PlacedEmoji extends Pick<StoredGlyph, 'matrix' | 'advance'> {
  readonly emoji: string;
}

/** Draws an emoji in its place among the letters of a file or on a path. Until a font with it has come, the place stays empty. */
export function drawEmoji(
  context: DrawContext,
  node: DesignNode,
  { emoji, matrix, advance }: PlacedEmoji,
  look: TextLook,
): void {
  const { canvas } = context;
  // It asks for the font, and has the text drawn anew when that comes.
  context.renderer.texts.nodeFontReadiness(node);
  const layout = setEmoji(context, node, emoji, look);
  const [line] = layout.getLineMetrics();
  if (!line || layout.unresolvedCodepoints().length) return;
  canvas.save();
  canvas.concat([...matrix]);
  const size = Math.min(1 / node.fontSize, (advance || Number.POSITIVE_INFINITY) / line.width);
  canvas.scale(size, -size);
  layout.draw(canvas, 0, -line.baseline);
  canvas.restore();
}

/** An emoji alone, as large as the text says. */
export function setEmoji({ renderer, graph }: TextScene, node: DesignNode, emoji: string, look: TextLook) {
  const alone: DesignNode = Object.assign({ ...node }, plain, { id: `${node.id} ${emoji}`, text: emoji });
  const { documentColorSpace } = graph;
  return renderer.texts.preparedParagraph(alone, { ...look, documentColorSpace }).layout;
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
