import type { DesignNode } from '#design/scene';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';

/** Places in a text, the end excluded. */
export interface TextRange {
  readonly start: number;
  readonly end: number;
}

/** The letters with which a font shows a part of a text, alone and between the letters beside it: in Arabic these change it, also in another colour. */
export function formsOf(
  font: GlyphOutlineProvider,
  text: string,
  { start, end }: TextRange,
  features: DesignNode['fontFeatures'],
): readonly number[] {
  const shown = text.slice(start, end);
  const [before = ''] = /\p{L}\p{M}*$/u.exec(text.slice(Math.max(0, start - 8), start)) ?? [];
  const [after = ''] = /^\p{L}/u.exec(text.slice(end, end + 2)) ?? [];
  const joined = before || after ? font.glyphsOf(before + shown + after, features) : [];
  return [...font.glyphsOf(shown, features), ...joined];
}
