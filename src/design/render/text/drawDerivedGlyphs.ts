import type { Paint as DrawingPaint, Path } from 'canvaskit-wasm';
import { type DesignNode, geometryBlobToPath, Matrix2D, type TextGlyph } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import type { DrawContext } from '../core/DrawContext';

/** Draws the letters whose outlines lie in the node. Answers false when there are none. */
export function drawDerivedGlyphs({ renderer, canvas }: DrawContext, node: DesignNode, paint: DrawingPaint): boolean {
  const glyphs = node.derivedTextGlyphs ?? [];
  const isTurned = glyphs.some(({ rotation }) => rotation);
  for (const glyph of glyphs) {
    canvas.save();
    canvas.concat(glyphMatrix(glyph, isTurned));
    canvas.drawPath(glyphPath(renderer, glyph), paint);
    canvas.restore();
  }
  return glyphs.length > 0;
}

/** Lying letters stand on whole pixels. */
export function glyphMatrix(
  { x, y, fontSize = 0, scaleX = 1, scaleY = 1, rotation = 0 }: TextGlyph,
  isTurned: boolean,
) {
  const size = Matrix2D.scaled(fontSize, -fontSize);
  if (!isTurned)
    return [...Matrix2D.multiply(Matrix2D.translated(x, Math.round(y)), Matrix2D.scaled(scaleX, scaleY), size)];
  const place = Matrix2D.translated(x, y);
  return [...Matrix2D.multiply(place, Matrix2D.scaled(scaleX, scaleY), Matrix2D.rotated(-rotation), size)];
}

/** In units of the font size, with y upwards. It belongs to the renderer. */
export function glyphPath({ drawing, derivedGlyphPathCache }: CanvasRenderer, { commandsBlob }: TextGlyph): Path {
  return derivedGlyphPathCache.get(commandsBlob, commandsBlob, () =>
    geometryBlobToPath(drawing, commandsBlob, 'NONZERO'),
  );
}
