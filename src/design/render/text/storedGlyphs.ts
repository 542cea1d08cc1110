import type { Path } from 'canvaskit-wasm';
import { type Matrix, Matrix2D } from '#basics';
import {
  type DesignNode,
  geometryBlobToPath,
  listMarkers,
  type Paint,
  splitLines,
  type TextGlyph,
} from '#design/scene';
import {
  type DecorationRect,
  decorationRects,
  emojiAt,
  fontManager,
  hasEmoji,
  hasInputs,
  inkSpanOfGeometryBlob,
  type ShapingInputs,
  shapingInputs,
  styleAt,
} from '#design/text';
import type { CanvasRenderer } from '../core/CanvasRenderer';

/** A letter as its design file drew it. */
export interface StoredGlyph {
  /** In units of the font size, with y upwards. It belongs to the renderer. */
  readonly path: Path;
  /** From there to the node. */
  readonly matrix: Matrix;
  /** Its character's own fills, where it has some. */
  readonly fills: readonly Paint[] | undefined;
  /** The emoji that stands there, which has no outline. */
  readonly emoji: string | undefined;
  /** How much room the file gives it, in units of the font size. Emoji are of another width in each font. */
  readonly advance: number | undefined;
}

/** The letters whose outlines lie in the node; none for most texts that are set here. Lying ones stand on whole pixels. */
export function storedGlyphs(renderer: CanvasRenderer, node: DesignNode): StoredGlyph[] {
  const glyphs = node.derivedTextGlyphs ?? [];
  const isTurned = isTurnedText(glyphs);
  const characters = node.styleRuns.length ? charactersOf(node, glyphs) : [];
  const isWithEmoji = hasEmoji(node.text);
  return glyphs.map((glyph, k) => {
    const path = glyphPath(renderer, glyph);
    return {
      path,
      matrix: glyphMatrix(glyph, isTurned),
      fills: styleAt(node.styleRuns, characters[k] ?? -1).fills,
      emoji: isWithEmoji && path.isEmpty() ? emojiAt(node.text, glyph.firstCharacter) : undefined,
      advance: glyph.advance && glyph.fontSize && glyph.advance / glyph.fontSize,
    };
  });
}

/** The lines under and through lying letters, worked out once for each state of the text. */
export function storedDecorations(node: DesignNode): readonly DecorationRect[] {
  const glyphs = node.derivedTextGlyphs ?? [];
  if (isTurnedText(glyphs)) return [];
  // Where the lines lie and how thick they are, the font says, which may come later than the letters.
  const generation = fontManager.generation();
  const known = decorations.get(glyphs);
  if (known?.generation === generation && hasInputs(node, known.inputs)) return known.rects;
  const inked = glyphs.map((glyph) => ({
    ...glyph,
    ink: (top: number, bottom: number) => inkSpanOfGeometryBlob(glyph.commandsBlob, glyph, top, bottom),
  }));
  const rects = decorationRects(node, inked);
  decorations.set(glyphs, { generation, inputs: shapingInputs(node), rects });
  return rects;
}

interface KnownDecorations {
  readonly generation: number;
  readonly inputs: ShapingInputs;
  readonly rects: readonly DecorationRect[];
}

const decorations = new WeakMap<readonly TextGlyph[], KnownDecorations>();

function isTurnedText(glyphs: readonly TextGlyph[]): boolean {
  return glyphs.some(({ rotation }) => rotation);
}

function glyphMatrix(
  { x, y, fontSize = 0, scaleX = 1, scaleY = 1, rotation = 0 }: TextGlyph,
  isTurned: boolean,
): Matrix {
  return Matrix2D.multiply(
    Matrix2D.translated(x, isTurned ? y : Math.round(y)),
    Matrix2D.scaled(scaleX, scaleY),
    Matrix2D.rotated(-rotation),
    Matrix2D.scaled(fontSize, -fontSize),
  );
}

function glyphPath({ drawing, derivedGlyphPathCache }: CanvasRenderer, { commandsBlob }: TextGlyph): Path {
  return derivedGlyphPathCache.get(commandsBlob, commandsBlob, () =>
    geometryBlobToPath(drawing, commandsBlob, 'NONZERO'),
  );
}

/** The character whose style each letter has. Bullets and numbers have that of the first item of their list. */
function charactersOf({ text, textParagraphs }: DesignNode, glyphs: readonly TextGlyph[]): (number | undefined)[] {
  const items = listMarkers(text, textParagraphs);
  const lines = items.length ? splitLines(text) : [];
  return glyphs.map(({ firstCharacter }, k) => {
    if (firstCharacter !== undefined || !items.length) return firstCharacter;
    const next = glyphs.slice(k).find((glyph) => glyph.firstCharacter !== undefined)?.firstCharacter ?? -1;
    const item = items.find(({ start, end }) => next >= start && next <= end);
    return item && lines[item.groupStart].start;
  });
}
