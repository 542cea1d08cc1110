/*
 * Draws a text in one of two ways: set with its fonts, or letter by letter from glyphs stored with
 * the node. Stored glyphs go first where their own colours matter and a fresh setting would
 * differ, or where the text runs on a path. Otherwise they step in when setting gives nothing.
 * Both ways read the renderer's shared fill paint, which has to be ready before the call, and both
 * add the decorations after the letters.
 */
import { type DesignNode, lettersCarryColors, type Paint } from '#design/scene';
import { cutsOffLines, type TextLook } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { needsBlendLayer } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { drawDecorations } from './drawDecorations';
import { drawEmoji } from './drawEmoji';
import { isSetAlike } from './isSetAlike';
import { placeText } from './placeText';
import { storedDecorations, storedGlyphs } from './storedGlyphs';

/** Draws a text with one of its fills, which the caller has set on `fillPaint`. Nothing shows while its fonts are being looked for. */
export function drawText(context: DrawContext, node: DesignNode, paint: Paint): void {
  const { canvas, renderer } = context;
  if (!node.text) return;
  canvas.save();
  if (cutsOffLines(node)) {
    canvas.clipRect([0, 0, node.width, node.height], renderer.drawing.ClipOp.Intersect, false);
  }
  const isPlain = paint.type === 'SOLID';
  const { fillPaint } = renderer.paints;
  // Solid paint with a plain blend mode is handed on as a mere colour; gradients, images and
  // special blending need the whole paint.
  const isColor = isPlain && !needsBlendLayer(paint.blendMode ?? 'NORMAL');
  const look = isColor ? { color: fillPaint.getColor() } : { foregroundPaint: fillPaint };
  const isAsStored = lettersCarryColors(node) && !isSetAlike(context, node, look);
  const isDrawn = (isAsStored || node.textPathData) && drawStoredGlyphs(context, node, isPlain, look);
  // A false from the stored glyphs means there were none, so setting the text still gets its turn.
  if (!isDrawn && !drawSetText(context, node, look)) drawStoredGlyphs(context, node, isPlain, look);
  canvas.restore();
}

function drawSetText(context: DrawContext, node: DesignNode, look: TextLook): boolean {
  const text = placeText(context, node, look);
  if (!text) return false;
  text.layout.draw(context.canvas, 0, text.top);
  drawDecorations(context, text.decorations(text.top), context.renderer.paints.fillPaint);
  return true;
}

/** Answers false when there are none. What isn't plain runs over the whole text, so each letter is drawn where it stands. */
function drawStoredGlyphs(context: DrawContext, node: DesignNode, isPlain: boolean, look: TextLook): boolean {
  const { renderer, canvas, graph } = context;
  const { fillPaint } = renderer.paints;
  const glyphs = storedGlyphs(renderer, node);
  const ownColors = lettersCarryColors(node);
  for (const { path, matrix, fills, emoji, advance } of glyphs) {
    if (emoji) {
      drawEmoji(context, node, { emoji, matrix, advance }, look);
      continue;
    }
    // The matrix goes into the path here, because on the canvas it would move and scale the shader
    // along with each letter.
    const placed = isPlain ? undefined : drawPath(renderer.drawing, (letter) => letter.addPath(path, ...matrix));
    const shape = placed ?? path;
    canvas.save();
    if (!placed) canvas.concat([...matrix]);
    if (!fills || !ownColors) canvas.drawPath(shape, fillPaint);
    else {
      const paint = fillPaint.copy();
      // The copy still carries the fill's shader, which would hide the letter's own colour.
      paint.setShader(null);
      for (const { visible, color, opacity } of fills) {
        if (!visible) continue;
        const { r, g, b, a } = toDrawingColor(graph, color);
        paint.setColorComponents(r, g, b, a * opacity);
        canvas.drawPath(shape, paint);
      }
      paint.delete();
    }
    canvas.restore();
    placed?.delete();
  }
  // Lines without letters would look wrong, so they wait for at least one glyph.
  if (glyphs.length) drawDecorations(context, storedDecorations(node), fillPaint);
  return glyphs.length > 0;
}
