/*
 * Goes through the chain of fallback families and yields at most one font for each entry: first a
 * loaded style is picked by name, then its outlines are looked up with the right variations.
 * Everything is lazy, so a caller that stops at the first match never opens the families after it.
 */
import type { FontVariation } from '#design/scene';
import { fontFamilyChain } from '../../fonts/fallbacks/fontFamilyChain';
import type { FontKey } from '../../fonts/fontKeys';
import { fontStyleName, parseFontStyle } from '../../fonts/fontStyles';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import { inDrawnStyle } from '../../fonts/glyphs/inDrawnStyle';
import { fontGlyphs, fontManager } from '../../fonts/sharedFonts';
import { weightFallbackOrder } from '../../fonts/weightFallbackOrder';
import { type TextFont, variationsOf, withWeight } from '../shaping/shapedTextStyle';

/** The fonts from which letters in the wanted font can come, the likeliest first. */
export function* candidateFonts(
  wanted: TextFont,
  ownVariations: readonly FontVariation[] = [],
): Generator<GlyphOutlineProvider> {
  for (const { family, style } of candidateFaces(wanted)) {
    const own = parseFontStyle(style);
    // A fallback family with named instances is drawn at exactly the wanted weight, so it reports
    // that weight in place of the one in its style's name. The wanted family itself keeps its
    // named style.
    const hasAllWeights = family !== wanted.family && fontManager.namedInstanceVariations(family, style) !== null;
    const variations = hasAllWeights
      ? withWeight(ownVariations, wanted.weight)
      : variationsOf(family, style, ownVariations);
    const font = fontGlyphs.glyphOutlineProvider(family, style, variations);
    if (font) yield inDrawnStyle(font, wanted, hasAllWeights ? { ...own, weight: wanted.weight } : own);
  }
}

/** The same by their names, also those whose letters are pictures. */
function* candidateFaces({ family, weight, italic, text, language }: TextFont): Generator<FontKey> {
  const families = fontFamilyChain(
    family,
    fontManager.getArabicFallbackFamilies(),
    fontManager.fallbackFamiliesOfText(text, language),
  );
  for (const each of families) {
    // Slant goes before weight: for an italic 700, all italic weights are tried before the upright
    // 700.
    const styles = [italic, !italic].flatMap((slanted) =>
      weightFallbackOrder(weight).map((heavy) => fontStyleName(heavy, slanted)),
    );
    const style = styles.find((name) => fontManager.isStyleLoaded(each, name));
    if (style) yield { family: each, style };
  }
}
