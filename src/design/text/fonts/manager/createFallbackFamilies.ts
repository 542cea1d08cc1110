import { type FallbackKind, fallbackSpec } from '../fallbacks/fallbackSpec';
import { fallbackKind, writtenLanguage } from '../fallbacks/scripts';
import { DEFAULT_FONT_FAMILY } from '../fontKeys';
import { parseFont } from '../glyphs/parseFont';
import { BUILT_IN_FONT_FILES } from './builtInFonts';
import type { FontSources } from './createFontSources';
import type { LoadedFonts } from './createLoadedFonts';
import { createScriptFonts } from './createScriptFonts';
import type { LocalFonts } from './LocalFonts';

/** The families that stand in where a text's own have no letters. They are looked for when a text needs them, and stay. */
export function createFallbackFamilies(
  { isStyleLoaded, loadedData, markLoaded }: Pick<LoadedFonts, 'isStyleLoaded' | 'loadedData' | 'markLoaded'>,
  localFonts: LocalFonts,
  { readHostFont, readBundledFont, loadRemoteFont, fetchBundledFont }: FontSources,
) {
  const scriptFonts = createScriptFonts({ loadedData, markLoaded }, { fetchBundledFont });
  const arabic: string[] = [];
  /** Also those with emoji and other signs. */
  const cjk: string[] = [];
  const searches = new Map<FallbackKind, Promise<readonly string[]>>();
  /** Families that the device doesn't have. The studio's own can always come yet: a page that was offline for a moment asks once more. */
  const absent = new Set<string>();
  let userAgent = '';

  /** The studio's own fonts come first, which look the same on all devices. `characters` says what is lacking. */
  async function find(kind: FallbackKind, characters = '', signal?: AbortSignal): Promise<readonly string[]> {
    const places = await scriptFonts.load(kind, characters, signal);
    const parts = [...new Set(places.flatMap(({ part }) => part ?? []))];
    if (places.length && places.every(({ part }) => part)) return parts;
    return [...parts, ...(await findElsewhere(kind, characters, signal))];
  }

  /** Also looks online where families are there already, when there are `characters` that they lack. */
  async function findElsewhere(
    kind: FallbackKind,
    characters: string,
    signal?: AbortSignal,
  ): Promise<readonly string[]> {
    signal?.throwIfAborted();
    const list = kind === 'arabic' ? arabic : cjk;
    const { localFamilies, remoteFamilies } = fallbackSpec(kind, userAgent);
    for (const family of localFamilies) {
      signal?.throwIfAborted();
      if (absent.has(family)) continue;
      const file = isStyleLoaded(family, 'Regular')
        ? null
        : ((await readHostFont(family, 'Regular')) ??
          (await localFonts.read(family))?.file ??
          (await readBundledFont(family, 'Regular')));
      if (file) markLoaded(family, 'Regular', file, 'fallback');
      if (isStyleLoaded(family, 'Regular')) addOnce(list, family);
      else if (!(`${family}|Regular` in BUILT_IN_FONT_FILES)) absent.add(family);
    }
    if (list.length && !characters) return list;
    const loads = remoteFamilies.map((family) => loadRemoteFont(family, 'Regular', characters, signal));
    for (const [index, load] of (await Promise.allSettled(loads)).entries()) {
      if (load.status === 'fulfilled' && load.value) addOnce(list, remoteFamilies[index]);
    }
    return list;
  }

  /** Without characters, one search is enough. */
  function findOnce(kind: 'cjk' | 'arabic'): Promise<readonly string[]> {
    const list = kind === 'arabic' ? arabic : cjk;
    const search = list.length ? Promise.resolve(list) : (searches.get(kind) ?? find(kind));
    searches.set(kind, search);
    return search;
  }

  /** Those of the device only when the studio is known to lack a letter: they would hide that others haven't come yet. */
  function familiesOfText(text: string, language: string | null): readonly string[] {
    const choices = new Map<string, number>();
    const defaultFile = loadedData(DEFAULT_FONT_FAMILY, 'Regular');
    const letters = defaultFile && parseFont(defaultFile);
    let isLacking = false;
    for (const character of new Set(text)) {
      if (character <= '\u017F' || letters?.hasGlyphForCodePoint(character.codePointAt(0) ?? 0)) continue;
      const kind = fallbackKind(character, language);
      // These have families of their own.
      if (!kind || kind === 'arabic' || kind === 'emoji') continue;
      const { part, choice = 0, absent } = scriptFonts.placeOf(character, kind);
      if (part) choices.set(part, Math.min(choice, choices.get(part) ?? choice));
      else if (!absent) isLacking = true;
    }
    const parts = [...choices].sort(([, one], [, other]) => one - other).map(([part]) => part);
    return isLacking ? [...parts, ...cjk] : parts;
  }

  let known = new Map<string, readonly string[]>();
  let knownVersion = '';

  return {
    /** The families in which letters of a text are looked for that its own font lacks. `language` is the text's, if anybody named it. */
    fallbackFamiliesOfText(text: string, language?: string | null): readonly string[] {
      if (!/[\u0180-\u03FF\u0460-\uFFFF]/.test(text)) return [];
      const version = `${scriptFonts.version()} ${cjk.length}`;
      if (version !== knownVersion || known.size > 256) known = new Map();
      knownVersion = version;
      const key = `${language ?? ''} ${text}`;
      const families = known.get(key) ?? familiesOfText(text, language ?? writtenLanguage(text));
      known.set(key, families);
      return families;
    },
    /** Grows with what is known of these families. */
    fallbackVersion: scriptFonts.version,

    getArabicFallbackFamilies: (): readonly string[] => arabic,
    getCJKFallbackFamilies: (): readonly string[] => cjk,
    setArabicFallbackFamily: (family: string) => addOnce(arabic, family),
    setCJKFallbackFamily: (family: string) => addOnce(cjk, family),
    ensureArabicFallback: () => findOnce('arabic'),
    ensureCJKFallback: () => findOnce('cjk'),

    /** Finds families that have these scripts. */
    async ensureFallbackPack(
      kinds: readonly FallbackKind[] = ['cjk', 'arabic'],
      characters = '',
      signal?: AbortSignal,
    ): Promise<Map<FallbackKind, readonly string[]>> {
      signal?.throwIfAborted();
      const found = await Promise.all(
        kinds.map(async (kind) => {
          const isGeneral = !signal && !characters && (kind === 'cjk' || kind === 'arabic');
          return [kind, await (isGeneral ? findOnce(kind) : find(kind, characters, signal))] as const;
        }),
      );
      signal?.throwIfAborted();
      return new Map(found);
    },

    /** Whether some of these letters are boxes only because the studio's own fonts couldn't be fetched. */
    areFallbacksUnavailable(kind: FallbackKind, characters: string): boolean {
      const { localFamilies } = fallbackSpec(kind, userAgent);
      if (localFamilies.some((family) => isStyleLoaded(family, 'Regular'))) return false;
      const isBuiltIn = localFamilies.some((family) => `${family}|Regular` in BUILT_IN_FONT_FILES);
      return (
        isBuiltIn || Array.from(characters).some((character) => scriptFonts.placeOf(character, kind).isUnavailable)
      );
    },

    /** By it the families are chosen that a system has. */
    setFallbackUserAgent(text: string): void {
      userAgent = text;
    },
    /** For when other fonts can be had than before. */
    forgetFallbackSearches(): void {
      searches.clear();
      absent.clear();
      scriptFonts.forgetUnavailable();
    },
  };
}

function addOnce(list: string[], family: string): void {
  if (!list.includes(family)) list.push(family);
}
