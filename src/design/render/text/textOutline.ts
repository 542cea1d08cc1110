import type { Path, PathBuilder } from 'canvaskit-wasm';
import { type DesignNode, Matrix2D } from '#design/scene';
import { type DecorationRect, displayedText, glyphCommands, hasWholeOutline, layoutGlyphs } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { TextScene } from '../core/DrawContext';
import { drawCommands } from '../shapes/drawCommands';
import { drawLetters } from './drawLetters';
import { placeText } from './placeText';
import { storedDecorations, storedGlyphs } from './storedGlyphs';

/** All letters of a text with the lines under and through them, as one path; null for one without fonts. It belongs to the renderer. */
export function textOutline(context: TextScene, node: DesignNode): Path | null {
  const { drawing, textPathCache } = context.renderer;
  const remember = (key: string, source: unknown, make: () => Path) =>
    textPathCache.get(key, source, () => [make()])[0];
  if (node.derivedTextGlyphs?.length) {
    return remember(node.id, node.derivedTextGlyphs, () =>
      drawPath(drawing, (path) => {
        const letters = storedGlyphs(context.renderer, node).map(({ path: letter, matrix }) => ({
          key: letter,
          size: 1,
          matrix,
          draw: (parts: PathBuilder) => parts.addPath(letter),
        }));
        drawLetters(drawing, path, letters);
        addRects(path, storedDecorations(node));
      }),
    );
  }
  const text = placeText(context, node);
  if (!text) return null;
  const { layout, top } = text;
  return remember(`${node.id} ${top}`, layout, () =>
    drawPath(drawing, (path) => {
      const letters = (layoutGlyphs(node, layout, displayedText(node), top) ?? []).map((glyph) => {
        const commands = glyphCommands(glyph) ?? [];
        return {
          key: JSON.stringify(commands),
          size: glyph.fontSize,
          matrix: Matrix2D.translated(glyph.x, glyph.y),
          draw: (parts: PathBuilder) => drawCommands(parts, commands),
        };
      });
      drawLetters(drawing, path, letters);
      addRects(path, text.decorations(top));
    }),
  );
}

/** Whether `textOutline` has every letter. */
export function hasWholeTextOutline(context: TextScene, node: DesignNode): boolean {
  if (node.derivedTextGlyphs?.length) return true;
  const text = placeText(context, node);
  return text !== null && hasWholeOutline(node, layoutGlyphs(node, text.layout, displayedText(node), 0) ?? []);
}

function addRects(path: { addRect(rect: number[]): unknown }, rects: readonly DecorationRect[]): void {
  for (const { x, y, width, height } of rects) path.addRect([x, y, x + width, y + height]);
}
