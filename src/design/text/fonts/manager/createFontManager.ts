import { fontKeysOfNodes } from '../fontKeys';
import { createFallbackFamilies } from './createFallbackFamilies';
import { createFontFamilies } from './createFontFamilies';
import { type BundledFontLocator, createFontSources } from './createFontSources';
import { createLoadedFonts } from './createLoadedFonts';
import { LocalFonts } from './LocalFonts';
import type { FontFetch, WebFonts } from './WebFonts';

/** All fonts of the design editor: it finds their files and hands them to whatever sets or draws text. */
export function createFontManager(webFonts: WebFonts) {
  const localFonts = new LocalFonts();
  const loaded = createLoadedFonts();
  const sources = createFontSources(loaded, localFonts, webFonts);
  const families = createFontFamilies(localFonts, webFonts);
  const fallbacks = createFallbackFamilies(loaded, localFonts, sources);
  families.onFamilyFacesReset(fallbacks.forgetFallbackSearches);
  const blockedNodes = new Set<string>();

  return {
    ...loaded,
    ...sources,
    ...families,
    ...fallbacks,
    /** Grows whenever text could look otherwise than before. */
    generation: () => loaded.wholeGeneration() + fallbacks.fallbackVersion(),
    collectFontKeys: fontKeysOfNodes,
    /** Where the fonts that come with the studio lie, by the names of their files. Texts that lacked them get them now. */
    setBundledFontLocator(locate: BundledFontLocator | null): void {
      sources.setBundledFontLocator(locate);
      families.forgetFamilyFaces();
    },
    setWebFontFetch: (fetch: FontFetch | null) => webFonts.setRemoteFetch(fetch),
    resetWebFontFailures: (family?: string, style?: string) => webFonts.resetFailures(family, style),

    /** Nodes that aren't drawn until their fonts are there. */
    blockNodesUntilFontsResolve(ids: Iterable<string>): void {
      for (const id of ids) blockedNodes.add(id);
    },
    unblockNodes(ids: Iterable<string>): void {
      for (const id of ids) blockedNodes.delete(id);
    },
    isNodeBlocked: (id: string) => blockedNodes.has(id),
  };
}
