import { type DesignNode, paragraphIndexAt, splitLines, type TextGlyph } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** The lines on which a text's letters stand, and how far each character is from the start of its own. */
export function storedGlyphBaselines(
  { text, fontSize, lineHeight, width }: DesignNode,
  glyphs: readonly TextGlyph[],
): Required<Pick<Fig.DerivedTextData, 'baselines' | 'logicalIndexToCharacterOffsetMap'>> {
  const height = lineHeight ?? Math.ceil(1.2 * fontSize);
  const lines = linesOf(glyphs);
  const starts = lineStarts(lines, text);
  const offsets = Array<number>(text.length).fill(0);
  const baselines = lines.map((line, k): Fig.Baseline => {
    const x = lineLeft(line);
    for (const { firstCharacter = -1, x: left } of line)
      if (firstCharacter in offsets) offsets[firstCharacter] = left - x;
    return {
      firstCharacter: starts[k],
      endCharacter: starts[k + 1] ?? text.length,
      position: { x, y: line[0].y },
      width,
      lineY: k * height,
      lineHeight: height,
      lineAscent: Math.max(height - 0.2 * fontSize, 0),
    };
  });
  return { baselines, logicalIndexToCharacterOffsetMap: offsets };
}

/** Turned letters run along a path: all of them are one line. */
function linesOf(glyphs: readonly TextGlyph[]): readonly (readonly TextGlyph[])[] {
  if (glyphs.some(({ rotation }) => rotation)) return [glyphs];
  const lines = new Map<number, TextGlyph[]>();
  for (const glyph of glyphs) {
    const line = lines.get(glyph.y);
    if (line) line.push(glyph);
    else lines.set(glyph.y, [glyph]);
  }
  return [...lines].sort(([a], [b]) => a - b).map(([, line]) => line);
}

/** A line with nothing but a list's marker starts where the paragraph after the last known character does. */
function lineStarts(lines: readonly (readonly TextGlyph[])[], text: string): readonly number[] {
  const paragraphs = splitLines(text);
  let last = -1;
  return lines.map((line) => {
    const characters = charactersOf(line);
    if (!characters.length) {
      last = last < 0 ? 0 : (paragraphs[paragraphIndexAt(text, last) + 1]?.start ?? text.length);
      return last;
    }
    last = Math.max(last, largest(characters));
    return smallest(characters);
  });
}

function charactersOf(line: readonly TextGlyph[]): readonly number[] {
  return line.flatMap(({ firstCharacter }) => firstCharacter ?? []);
}

function lineLeft(line: readonly TextGlyph[]): number {
  const written = line.filter(({ firstCharacter }) => firstCharacter !== undefined);
  if (written.length) return smallest(written.map(({ x }) => x));
  return largest(line.map(({ x, advance = 0 }) => x + advance));
}

// A line can have more letters than a function takes arguments.
function smallest(numbers: readonly number[]): number {
  return numbers.reduce((least, number) => Math.min(least, number));
}

function largest(numbers: readonly number[]): number {
  return numbers.reduce((most, number) => Math.max(most, number));
}
