/*
 * Joins the letters and decorations of a text into one path, from the outlines stored in the node
 * where those show, otherwise from a layout with loaded fonts. The path is kept in the renderer's
 * cache, so callers must not delete it.
 */
import type { Path } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { displayedText, glyphCommands, hasWholeOutline, layoutGlyphs } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { TextScene } from '../core/DrawContext';
import { drawCommands } from '../shapes/drawCommands';
import { addDecoration } from './addDecoration';
import { showsStoredLetters } from './isSetAlike';
import { placeText } from './placeText';
import { storedDecorations, storedGlyphs } from './storedGlyphs';

/** All letters of a text with the lines under and through them, as one path; null for one without fonts. It belongs to the renderer. */
export function textOutline(context: TextScene, node: DesignNode): Path | null {
  const { drawing, textPathCache } = context.renderer;
  // The cache keeps lists of paths, so the single one is wrapped on its way in and taken out
  // again.
  const remember = (key: string, source: unknown, make: () => Path) =>
    textPathCache.get(key, source, () => [make()])[0];
  if (showsStoredLetters(context, node)) {
    return remember(node.id, node.derivedTextGlyphs, () =>
      drawPath(drawing, (path) => {
        for (const glyph of storedGlyphs(context.renderer, node)) path.addPath(glyph.path, ...glyph.matrix);
        for (const line of storedDecorations(node)) addDecoration(drawing, path, line);
      }),
    );
  }
  const text = placeText(context, node);
  // Nothing is remembered here, so a later call can succeed once the fonts are there.
  if (!text) return null;
  const { layout, top } = text;
  // The distance from the top goes into the points of the path, so it is part of the key: the same
  // layout further down needs another path.
  return remember(`${node.id} ${top}`, layout, () =>
    drawPath(drawing, (path) => {
      for (const glyph of layoutGlyphs(node, layout, displayedText(node), top) ?? []) {
        drawCommands(path, glyphCommands(glyph) ?? [], glyph.x, glyph.drawnY);
      }
      for (const line of text.decorations(top)) addDecoration(drawing, path, line);
    }),
  );
}

/** Whether `textOutline` has every letter. */
export function hasWholeTextOutline(context: TextScene, node: DesignNode): boolean {
  // Of the stored letters, those that stand for an emoji have no outline.
  if (showsStoredLetters(context, node)) return !storedGlyphs(context.renderer, node).some(({ emoji }) => emoji);
  const text = placeText(context, node);
  // The top is 0 because only the presence of outlines matters, not their place. A text that can't
  // be placed yet counts as not whole.
  return text !== null && hasWholeOutline(node, layoutGlyphs(node, text.layout, displayedText(node), 0) ?? []);
}
