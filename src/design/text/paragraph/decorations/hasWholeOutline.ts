import type { DesignNode } from '#design/scene';
import { glyphCommands } from './glyphCommands';
import type { PositionedGlyph } from './PositionedGlyph';

/** Whether the outlines of a text's letters show all of it: colourful ones, such as emoji, have none, and neither have those that no font has. */
export function hasWholeOutline({ text }: DesignNode, glyphs: readonly PositionedGlyph[]): boolean {
  const shown = new Set<number>();
  const outlined = new Set<number>();
  for (const glyph of glyphs) {
    const { firstCharacter } = glyph;
    if (firstCharacter === undefined) continue;
    shown.add(firstCharacter);
    if (glyphCommands(glyph)?.length || isPartOfNext(glyph, text)) outlined.add(firstCharacter);
  }
  return [...shown].every((index) => outlined.has(index) || !ink.test(text.slice(index, index + 2)));
}

/** Fonts for code draw "=>" with its last letter, and put an empty one in the place of the others. */
function isPartOfNext({ id, source, fontSize, firstCharacter = 0 }: PositionedGlyph, text: string): boolean {
  const alone = source?.glyphOf(String.fromCodePoint(text.codePointAt(firstCharacter) ?? 0));
  return Boolean(alone && alone !== id && source?.outline(alone, fontSize)?.length);
}

const ink = /^[\p{L}\p{N}\p{P}\p{S}]/u;
