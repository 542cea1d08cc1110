/*
 * Gathers, over many text nodes, the distinct characters that need a fallback font, joined into
 * one string per kind. It goes through the displayed characters rather than the stored text and
 * uses their source index to find style and language. A letter is left out where its own font or
 * the default family's Regular has it; emoji are collected even then.
 */
import type { DesignNode } from '#design/scene';
import { displayedCharacters } from '../../displayed/displayedText';
import { styleAt } from '../../styles/styleAt';
import { DEFAULT_FONT_FAMILY } from '../fontKeys';
import { fontStyleName } from '../fontStyles';
import { fontGlyphs } from '../sharedFonts';
import type { FallbackKind } from './fallbackSpec';
import { fallbackKind, languageAt, writtenLanguage } from './scripts';

/** The letters that some texts need from other fonts than their own and the studio's first, by the kind of fonts that have them. */
export function lackedLetters(nodes: readonly DesignNode[]): Map<FallbackKind, string> {
  const letters = new Map<FallbackKind, Set<string>>();
  for (const node of nodes) {
    // Skips a node before its language is worked out and its displayed characters are made.
    if (node.type !== 'TEXT' || !beyondLatin.test(node.text)) continue;
    const written = writtenLanguage(node.text);
    for (const { character, sourceIndex } of displayedCharacters(node)) {
      if (!beyondLatin.test(character)) continue;
      // A language set on the run or node wins; the one guessed from the whole text only fills a
      // gap.
      const kind = fallbackKind(character, languageAt(node, sourceIndex) ?? written);
      // Those of other fonts are black.
      if (!kind || (kind !== 'emoji' && hasLetter(node, sourceIndex, character))) continue;
      letters.set(kind, (letters.get(kind) ?? new Set()).add(character));
    }
  }
  return new Map([...letters].map(([kind, characters]) => [kind, [...characters].join('')]));
}

/**
 * Matches what lies above U+017F: "ž" (U+017E) doesn't count, "ƒ" (U+0192) does.
 */
const beyondLatin = /[^\0-\u017F]/;

function hasLetter({ styleRuns, ...node }: DesignNode, index: number, character: string): boolean {
  const { fontFamily, fontWeight, italic } = { ...node, ...styleAt(styleRuns, index) };
  return (
    fontGlyphs.hasGlyph(fontFamily, fontStyleName(fontWeight, italic), character) ||
    fontGlyphs.hasGlyph(DEFAULT_FONT_FAMILY, 'Regular', character)
  );
}
