/*
 * Finds the emoji that can stand as pictures beside outlined letters, and renders each into a
 * small image file. Places come from the stored glyphs where the text is drawn with those,
 * otherwise from a fresh layout. Each emoji is then set alone to measure its box, and drawn into a
 * raster at that box's position in the node. An empty list of emoji yields no pictures.
 */
import { type Matrix, Matrix2D } from '#basics';
import type { SvgPicture } from '#design/formats';
import { type DesignNode, isOpaque } from '#design/scene';
import {
  displayedText,
  emojiAt,
  glyphCommands,
  hasEmoji,
  hasWholeOutline,
  layoutGlyphs,
  type PositionedGlyph,
} from '#design/text';
import type { TextScene } from '../core/DrawContext';
import { type RasterFormat, rasterizeScene } from '../export/rasterizeScene';
import { drawEmoji, type PlacedEmoji, setEmoji } from './drawEmoji';
import { showsStoredLetters } from './isSetAlike';
import { placeText } from './placeText';
import { storedGlyphs } from './storedGlyphs';

/** The emoji of a text whose letters all have an outline beside them; none where only the text as a whole can be a picture. */
export function emojiAmongLetters(context: TextScene, node: DesignNode): readonly PlacedEmoji[] {
  const { text, fills, strokes, styleRuns, textPathData } = node;
  if (!hasEmoji(text)) return [];
  const paints = [...fills, ...styleRuns.flatMap(({ style }) => style.fills ?? [])].filter(({ visible }) => visible);
  // One visible fill, and every visible paint opaque, those of style runs included: a second fill
  // or a half clear run gives no emoji.
  const isPlain = fills.filter(({ visible }) => visible).length === 1 && paints.every(isOpaque);
  const placed = isPlain && !textPathData && !strokes.some(({ visible }) => visible) && placeText(context, node);
  if (!placed || placed.layout.unresolvedCodepoints().length) return [];
  if (showsStoredLetters(context, node)) {
    const letters = storedGlyphs(context.renderer, node);
    const found = letters.flatMap(({ emoji, ...place }) => (emoji ? { ...place, emoji } : []));
    return letters.some(({ path }) => !path.isEmpty()) && found.length <= mostEmoji ? found : [];
  }
  const letters: PositionedGlyph[] = [];
  const found = new Map<number, PlacedEmoji>();
  for (const glyph of layoutGlyphs(node, placed.layout, displayedText(node), placed.top) ?? []) {
    const { firstCharacter = -1 } = glyph;
    // A glyph with an outline counts as a letter, even where the text has an emoji.
    const emoji = glyphCommands(glyph)?.length ? undefined : emojiAt(text, firstCharacter);
    if (!emoji) letters.push(glyph);
    else if (!found.has(firstCharacter))
      found.set(firstCharacter, { emoji, matrix: placeOf(glyph), advance: undefined });
  }
  const hasLetters = letters.some((glyph) => glyphCommands(glyph)?.length);
  return hasLetters && found.size <= mostEmoji && hasWholeOutline(node, letters) ? [...found.values()] : [];
}

function placeOf({ x, drawnY, fontSize }: PositionedGlyph): Matrix {
  return Matrix2D.multiply(Matrix2D.translated(x, drawnY), Matrix2D.scaled(fontSize, -fontSize));
}

/** As sharp as fonts have them. */
export function emojiPictures(context: TextScene, node: DesignNode, format: RasterFormat): readonly SvgPicture[] {
  return emojiAmongLetters(context, node).flatMap((placed) => {
    const { renderer } = context;
    const { emoji, matrix } = placed;
    // The matrix runs row by row, so its first, third and sixth numbers are scale, left and
    // baseline.
    const [fontSize, , left, , , drawnY] = matrix;
    const [line] = setEmoji(context, node, emoji, {}).getLineMetrics();
    if (!line) return [];
    // The line was measured at the node's font size, while this letter may have another.
    const size = fontSize / node.fontSize;
    const [x, y] = [Math.floor(left) - 1, Math.floor(drawnY - line.baseline * size) - 1];
    // Room for soft edges on both sides: left 10.4 and width 30 give x 9 and width 33, reaching 42
    // where the emoji ends at 40.4.
    const [width, height] = [Math.ceil(line.width * size) + 3, Math.ceil(line.height * size) + 3];
    // A height of 40 is scaled by 3.4 to reach 136 pixels; one of 100 gets the minimum of 2.
    const scale = Math.max(2, largestInFonts / height);
    const pixels = { width: Math.ceil(width * scale), height: Math.ceil(height * scale) };
    const file = rasterizeScene(renderer, { ...pixels, format, quality: 100 }, (canvas) => {
      // Pixel counts were rounded up, so the scale is taken from them again to fill the picture
      // exactly.
      canvas.scale(pixels.width / width, pixels.height / height);
      canvas.translate(-x, -y);
      drawEmoji({ ...context, canvas, options: {} }, node, placed, {});
    });
    return file ? { x, y, width, height, file } : [];
  });
}

/** A picture for each of more would be larger than one for the whole text. */
const mostEmoji = 20;

/** Pixels. */
const largestInFonts = 136;
