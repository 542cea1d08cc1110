import { type FallbackKind, fallbackSpec } from '../fallbacks/fallbackSpec';
import { BUILT_IN_FONT_FILES } from './builtInFonts';
import type { FontSources } from './createFontSources';
import type { LoadedFonts } from './createLoadedFonts';
import type { LocalFonts } from './LocalFonts';

/** The families that stand in where a text's own have no letters. They are looked for when a text needs them, and stay. */
export function createFallbackFamilies(
  { isStyleLoaded, markLoaded }: Pick<LoadedFonts, 'isStyleLoaded' | 'markLoaded'>,
  localFonts: LocalFonts,
  { readHostFont, readBundledFont, loadRemoteFont }: FontSources,
) {
  const arabic: string[] = [];
  /** Also those with emoji and other signs. */
  const cjk: string[] = [];
  const searches = new Map<FallbackKind, Promise<readonly string[]>>();
  /** Families that the device doesn't have. The studio's own can always come yet: a page that was offline for a moment asks once more. */
  const absent = new Set<string>();
  let userAgent = '';

  /** Also looks online where families are there already, when `characters` says what they lack. */
  async function find(kind: FallbackKind, characters = '', signal?: AbortSignal): Promise<readonly string[]> {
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

  return {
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

    /** By it the families are chosen that a system has. */
    setFallbackUserAgent(text: string): void {
      userAgent = text;
    },
    /** For when other fonts can be had than before. */
    forgetFallbackSearches(): void {
      searches.clear();
      absent.clear();
    },
  };
}

function addOnce(list: string[], family: string): void {
  if (!list.includes(family)) list.push(family);
}
