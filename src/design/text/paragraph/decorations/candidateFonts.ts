import type { FontVariation } from '#design/scene';
import { fontFamilyChain } from '../../fonts/fallbacks/fontFamilyChain';
import { fontStyleName, parseFontStyle } from '../../fonts/fontStyles';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import { inDrawnStyle } from '../../fonts/glyphs/inDrawnStyle';
import { fontGlyphs, fontManager } from '../../fonts/sharedFonts';
import { weightFallbackOrder } from '../../fonts/weightFallbackOrder';
import { type TextFont, variationsOf } from '../shaping/shapedTextStyle';

/** The fonts from which letters in the wanted font can come, the likeliest first. */
export function* candidateFonts(
  wanted: TextFont,
  ownVariations: readonly FontVariation[] = [],
): Generator<GlyphOutlineProvider> {
  const { family, weight, italic } = wanted;
  const families = fontFamilyChain(
    family,
    fontManager.getArabicFallbackFamilies(),
    fontManager.getCJKFallbackFamilies(),
  );
  for (const each of families) {
    const styles = [italic, !italic].flatMap((slanted) =>
      weightFallbackOrder(weight).map((heavy) => fontStyleName(heavy, slanted)),
    );
    const loaded = styles.find((name) => fontManager.isStyleLoaded(each, name));
    if (!loaded) continue;
    const font = fontGlyphs.glyphOutlineProvider(each, loaded, variationsOf(each, loaded, ownVariations));
    if (font) yield inDrawnStyle(font, wanted, parseFontStyle(loaded));
  }
}
