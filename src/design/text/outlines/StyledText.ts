/*
 * Resolves every displayed character of a node to a font family that can draw it, together with
 * its size and spacing. Styles are read for the node's stored text and matched to the displayed
 * characters through their source index. The first character that cannot be resolved ends the
 * work, and a reason is returned in place of the list.
 */
import type { DesignNode } from '#design/scene';
import { displayedCharacters } from '../displayed/displayedText';
import { fontGlyphs, fontManager } from '../fonts/sharedFonts';
import { fontOf } from '../paragraph/shaping/shapedTextStyle';
import { characterStylesInRange } from '../styles/characterStylesInRange';

/** One character of a text as it is shown, with the font that has it. */
export interface StyledCharacter {
  readonly character: string;
  readonly family: string;
  readonly style: string;
  readonly fontSize: number;
  readonly letterSpacing: number;
}

/** null where a font is missing or no font has a character. */
export type StyledText = readonly StyledCharacter[];

/**
 * Callers must tell these strings from the list before they use it, as a string has a length and
 * can be sliced too.
 */
export type MissingLetters = 'missing-font' | 'missing-glyph';

export function styledText(node: DesignNode): StyledText | MissingLetters {
  const styles = characterStylesInRange(node, 0, node.text.length);
  const characters: StyledCharacter[] = [];
  for (const { character, sourceIndex } of displayedCharacters(node)) {
    // The position in the displayed text is not used here, because it need not match the position
    // in the stored one.
    const { fontSize, letterSpacing, ...font } = styles[sourceIndex];
    const { family, style } = fontOf(node, font);
    if (!fontManager.isStyleLoaded(family, style)) return 'missing-font';
    // A newline is never drawn, so it keeps its own family and needs no glyph. It stays in the
    // list because line splitting looks for it.
    const found = character === '\n' ? family : familyWith(character, family, style);
    if (!found) return 'missing-glyph';
    characters.push({ character, family: found, style, fontSize, letterSpacing });
  }
  return characters;
}

function familyWith(character: string, family: string, style: string): string | undefined {
  const fallbacks = [...fontManager.getCJKFallbackFamilies(), ...fontManager.getArabicFallbackFamilies()];
  // The character's own family comes first, then the CJK fallbacks and then the Arabic ones, each
  // asked for the same style.
  return [family, ...fallbacks].find((each) => fontGlyphs.hasGlyph(each, style, character));
}
