import type { Path } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { makeNodeShapePath } from '../shapes/NodeShape';
import { glyphMatrix, glyphPath } from '../text/drawDerivedGlyphs';

/** What the node's fills cover; null for a text without outlines. The caller frees it. */
export function nodeOutlinePath(renderer: CanvasRenderer, node: DesignNode): Path | null {
  const { drawing } = renderer;
  const { type, width, height } = node;
  if (type === 'TEXT') return textOutlinePath(renderer, node);
  if (type === 'LINE') return drawPath(drawing, (path) => path.moveTo(0, 0).lineTo(width, height));
  return makeNodeShapePath(renderer, node);
}

/** All letters of a text. */
function textOutlinePath(renderer: CanvasRenderer, { derivedTextGlyphs }: DesignNode): Path | null {
  if (!derivedTextGlyphs?.length) return null;
  const isTurned = derivedTextGlyphs.some(({ rotation }) => rotation);
  return drawPath(renderer.drawing, (path) => {
    for (const glyph of derivedTextGlyphs) path.addPath(glyphPath(renderer, glyph), ...glyphMatrix(glyph, isTurned));
  });
}
