/*
 * Lays a text node out as a paragraph and turns the result into plain data for export. The glyphs
 * are placed first, and their outlines, the baselines and the character offsets are then read from
 * the same layout and the same top, so they agree. The layout must live until all of this is read.
 */
import type { CanvasKit } from 'canvaskit-wasm';
import type { ShapedText } from '#design/formats';
import type { DesignNode } from '#design/scene';
import {
  buildParagraph,
  displayedText,
  glyphCommands,
  hasWholeOutline,
  layoutGlyphs,
  type PositionedGlyph,
  type TextBlockLayout,
  textTop,
} from '#design/text';
import { sharedFontProvider } from '../text/sharedFontProvider';

/** null for a text on a path, one whose letters can't be told, and one that shows more or fewer characters than it has. */
export function shapeTextForExport(
  drawing: CanvasKit,
  node: DesignNode,
): (ShapedText & { readonly positioned: readonly PositionedGlyph[] }) | null {
  const text = displayedText(node);
  if (!text || text.length !== node.text.length || node.textPathData) return null;
  const layout = buildParagraph({ drawing, fontProvider: sharedFontProvider(drawing) }, node);
  try {
    const top = textTop(node, layout.getHeight());
    const positioned = layoutGlyphs(node, layout, text, top);
    if (!positioned?.length) return null;
    const outlines = positioned.map(glyphCommands);
    // One glyph without an outline takes the commands from all of them, so a text comes either
    // wholly as outlines or without any.
    const isWhole = outlines.every((outline) => outline !== null) && hasWholeOutline(node, positioned);
    return {
      positioned,
      glyphs: positioned.map(({ x, y, fontSize, firstCharacter, advance }, k) => ({
        commands: isWhole ? outlines[k] : null,
        x,
        y,
        fontSize,
        advance,
        ...(firstCharacter !== undefined && { firstCharacter }),
      })),
      baselines: baselinesOf(layout, text, top),
      logicalIndexToCharacterOffsetMap: characterOffsets(text, positioned),
    };
  } finally {
    // Also runs on the early null and when something throws: the paragraph lies outside the
    // garbage collector's reach.
    layout.delete();
  }
}

/**
 * With a baseline of 20, a top of 10 and an ascent of 16, y is 30 and lineY is 14.
 */
function baselinesOf(layout: TextBlockLayout, text: string, top: number): ShapedText['baselines'] {
  return layout.getLineMetrics().map(({ startIndex, endIncludingNewline, left, baseline, width, height, ascent }) => ({
    firstCharacter: startIndex,
    endCharacter: Math.min(text.length, endIncludingNewline),
    position: { x: left, y: baseline + top },
    width,
    lineY: baseline + top - ascent,
    lineHeight: height,
    lineAscent: ascent,
  }));
}

/** How far each character is from the start of its line. One that shares a letter with the character before lies where that does. */
function characterOffsets(text: string, glyphs: readonly PositionedGlyph[]): number[] {
  const known = new Map<number, number>();
  for (const { firstCharacter, x, lineLeft } of glyphs) {
    if (firstCharacter !== undefined && !known.has(firstCharacter)) known.set(firstCharacter, x - lineLeft);
  }
  let last = 0;
  return Array.from({ length: text.length }, (_, character) => {
    // If glyphs start at characters 0, 1 and 4 with offsets 0, 8 and 20, five characters get 0, 8,
    // 8, 8, 20. Characters before the first known one get 0.
    last = known.get(character) ?? last;
    return last;
  });
}
