import type { DesignNode } from '#design/scene';
import type { FallbackKind } from './fallbacks/fallbackSpec';
import { DEFAULT_FONT_FAMILY } from './fontKeys';
import { createGlyphQueries } from './glyphs/createGlyphQueries';
import { createFontManager } from './manager/createFontManager';
import type { FontCandidate, FontDemand } from './resolving/FontDemand';
import { FontResolver } from './resolving/FontResolver';
import { WebFontCatalog } from './web/WebFontCatalog';

/** The fonts of this page. */
export const fontManager = createFontManager(new WebFontCatalog());

/** The searches for fonts that texts lack. */
export const fontResolver = new FontResolver(loadFontCandidate);

export const fontGlyphs = createGlyphQueries((family, style) => fontManager.loadedData(family, style));

/** Changes with the fonts that texts can have. */
export function fontsGeneration(): string {
  return `${fontManager.generation()}:${fontResolver.resets}`;
}

/** The same for one text: parts of fonts that come for the letters of others leave it as it is. */
export function fontsGenerationOf({ text, textLanguage, styleRuns }: DesignNode): string {
  const languages = new Set([textLanguage, ...styleRuns.map(({ style }) => style.textLanguage ?? textLanguage)]);
  const standIns = Array.from(languages, (language) => fontManager.fallbackFamiliesOfText(text, language));
  return [fontManager.wholeGeneration(), fontResolver.resets, ...standIns].join();
}

fontManager.onFamilyFacesReset(() => fontResolver.forgetFailures());

async function loadFontCandidate(
  { source, family, style }: FontCandidate,
  { characters }: FontDemand,
): Promise<boolean> {
  if (source === 'registered') return fontManager.isStyleLoaded(family, style);
  if (source === 'local') return (await fontManager.loadLocalFont(family, style)) !== null;
  if (source === 'cache') return (await fontManager.loadCachedFont(family, style)) !== null;
  if (source === 'remote') {
    const isFound = (await fontManager.loadRemoteFont(family, style, characters)) !== null;
    // The letters are drawn in this one then, and look as they should only in their own weight.
    if (!isFound) await fontManager.loadLocalFont(DEFAULT_FONT_FAMILY, style);
    return isFound;
  }
  const kind = family as FallbackKind;
  return ((await fontManager.ensureFallbackPack([kind], characters)).get(kind)?.length ?? 0) > 0;
}
