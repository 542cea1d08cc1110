/*
 * Gathers font families from the app around the page, the device, the online services and the
 * studio into one list, and finds the faces of a single family. Each search is kept by family in
 * `requests`, so that callers at the same time share it and `loadedFamilyFaces` and `offersFace`
 * can read its result without waiting. A new host catalog, other providers or granted access to
 * the device empty that map through `forgetFamilyFaces`, which then tells the listeners.
 */
import { DEFAULT_FONT_FAMILY } from '../fontKeys';
import { type FontFace, parseFontStyle, plainFace } from '../fontStyles';
import { BUILT_IN_FONT_FILES } from './builtInFonts';
import type { FontSource, OnlineFontProvider } from './FontFile';
import type { LocalFont, LocalFonts } from './LocalFonts';
import type { WebFonts } from './WebFonts';

/** The families that can be chosen, and the weights and slants of each. */
export function createFontFamilies(localFonts: LocalFonts, webFonts: WebFonts) {
  const resetListeners = new Set<() => void>();
  let hostStyles = new Map<string, readonly string[]>();
  let requests = new Map<
    string,
    { request: Promise<readonly FontFace[] | null>; faces?: readonly FontFace[] | null }
  >();

  /** For when other fonts can be had than before. */
  function forgetFamilyFaces(): void {
    // A search that still runs writes its faces into its old entry, which is no longer found here,
    // so an outdated answer can't come back.
    requests = new Map();
    for (const listener of resetListeners) listener();
  }

  /** Asks the user for the device's fonts. Texts that lacked them get them now. */
  async function requestLocalFontAccess(): Promise<readonly LocalFont[]> {
    const fonts = await localFonts.request();
    if (localFonts.access === 'granted') forgetFamilyFaces();
    return fonts;
  }

  async function findFaces(family: string): Promise<readonly FontFace[] | null> {
    const local = localFonts.list?.filter((font) => font.family === family) ?? [];
    // The host's styles win over the device's. An empty list from the host is an answer too: the
    // device is passed over then and the search goes on online.
    const styles = hostStyles.get(family) ?? local.map(({ style }) => style);
    if (styles.length) return facesOfStyles(styles);
    const web = await webFonts.familyFaces(family);
    if (web.length) return web;
    // The bar in the prefix keeps families apart whose names begin alike. For 'Inter|SemiBold' the
    // cut below is at 5 + 1 = 6, which leaves 'SemiBold'.
    const builtIn = Object.keys(BUILT_IN_FONT_FILES).filter((key) => key.startsWith(`${family}|`));
    return builtIn.length ? facesOfStyles(builtIn.map((key) => key.slice(family.length + 1))) : null;
  }

  /** All families that can be chosen, by name. */
  async function listFamilyOptions(): Promise<{ family: string; source: FontSource }[]> {
    const local = localFonts.list ?? (await requestLocalFontAccess());
    const providers = webFonts.enabledProviders();
    const lists = await Promise.all(providers.map((provider) => webFonts.listFamilies(provider)));
    const sources = new Map<string, FontSource>([[DEFAULT_FONT_FAMILY, 'bundled']]);
    for (const [index, families] of lists.entries()) {
      for (const family of families) if (!sources.has(family)) sources.set(family, providers[index]);
    }
    // Among providers the first to name a family keeps it, but the device replaces whatever source
    // was set before, even that of the default family.
    for (const { family } of local) sources.set(family, 'local');
    return [...sources]
      .map(([family, source]) => ({ family, source }))
      .sort((one, other) => one.family.localeCompare(other.family));
  }

  const loadedFamilyFaces = (family: string) => requests.get(family)?.faces;

  return {
    forgetFamilyFaces,
    requestLocalFontAccess,
    listFamilyOptions,
    listFamilies: async () => (await listFamilyOptions()).map(({ family }) => family),
    localAccessState: () => localFonts.access,

    /** The weights and slants of a family; null when nobody knows it. */
    async familyFaces(family: string): Promise<readonly FontFace[] | null> {
      const entry = requests.get(family) ?? { request: findFaces(family) };
      requests.set(family, entry);
      entry.faces = await entry.request;
      return entry.faces;
    },
    /** The same without waiting; undefined until somebody has asked. */
    loadedFamilyFaces,
    /** Whether the family can have this face, as far as is known. */
    offersFace(family: string, weight: number, italic: boolean): boolean {
      const faces = loadedFamilyFaces(family);
      // Undefined (not asked yet, or still searching) and null (nobody knows the family) both
      // count as yes.
      return !faces || faces.some((face) => face.weight === weight && face.italic === italic);
    },
    /** Calls `listener` when other fonts than before can be had. */
    onFamilyFacesReset(listener: () => void): () => void {
      resetListeners.add(listener);
      return () => {
        resetListeners.delete(listener);
      };
    },

    setHostFontCatalog(families: readonly { readonly family: string; readonly styles: readonly string[] }[]): void {
      hostStyles = new Map(families.map(({ family, styles }) => [family, [...styles]]));
      forgetFamilyFaces();
    },
    setOnlineFontProviders(providers: Partial<Record<OnlineFontProvider, boolean>>): void {
      webFonts.setEnabled(providers);
      forgetFamilyFaces();
    },
    enabledOnlineFontProviders: () => webFonts.enabledProviders(),
    preloadWebFontFamilies: () => webFonts.preloadFamilies(),
  };
}

function facesOfStyles(styles: readonly string[]): FontFace[] {
  // Once any style has a plain face, the styles without one are dropped; only when none has are
  // all names parsed. Of names with equal weight and slant, the first stays.
  const plain = styles.flatMap((style) => plainFace(style) ?? []);
  const faces = plain.length ? plain : styles.map(parseFontStyle);
  const isSame = (one: FontFace, other: FontFace) => one.weight === other.weight && one.italic === other.italic;
  return faces.filter((face, index) => faces.findIndex((each) => isSame(each, face)) === index);
}
