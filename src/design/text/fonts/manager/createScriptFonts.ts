import type { FallbackKind } from '../fallbacks/fallbackSpec';
import { parseFont } from '../glyphs/parseFont';
import type { FontSources } from './createFontSources';
import type { LoadedFonts } from './createLoadedFonts';
import { createMeeting } from './createMeeting';
import type { FontFile } from './FontFile';

/** Where a character is: in a part that is there, in a file that can be fetched or couldn't be, or nowhere. */
export interface CharacterPlace {
  readonly part?: string;
  /** 0 for the best shape of the character. */
  readonly choice?: number;
  /** A part, or a family of which nobody knows yet which part has what. */
  readonly absent?: string;
  readonly isUnavailable?: boolean;
}

/**
 * The studio's own fonts for scripts that few fonts have. They are cut into parts by character, and only those are loaded that a text needs. A part
 * is a family of its own, since the drawing library takes one font of each family, and has all weights.
 */
export function createScriptFonts(
  { loadedData, markLoaded }: Pick<LoadedFonts, 'loadedData' | 'markLoaded'>,
  { fetchBundledFont }: Pick<FontSources, 'fetchBundledFont'>,
) {
  /** The parts of each family by the characters that they have. */
  const families = new Map<string, ReadonlyMap<number, string>>();
  const loads = new Map<string, Promise<void>>();
  const unavailable = new Set<string>();
  /** With each font that comes, texts that wait for others, too, are set anew. */
  const withOthers = createMeeting(5000);
  /** Grows with all that is found out. */
  let version = 0;

  function placeOf(character: string, kind: FallbackKind): CharacterPlace {
    const code = character.codePointAt(0) ?? 0;
    let isUnavailable = false;
    for (const [choice, family] of (familiesByKind[kind] ?? []).entries()) {
      const parts = families.get(family);
      const absent = parts ? parts.get(code) : family;
      if (!absent) continue;
      if (unavailable.has(absent)) {
        isUnavailable = true;
        continue;
      }
      const file = loadedData(absent, 'Regular');
      if (!file) return { absent };
      // Some characters are listed that the font has lost.
      if (parseFont(file)?.hasGlyphForCodePoint(code)) return { part: absent, choice };
    }
    return { isUnavailable };
  }

  async function load(name: string): Promise<void> {
    try {
      if (name.includes('/')) {
        const font = await withOthers(readPart(name));
        if (font) markLoaded(name, 'Regular', font, 'part');
        else unavailable.add(name);
      } else {
        const file = await fetchBundledFont(`/${name}/characters.json`);
        if (file) families.set(name, partsByCharacter(name, JSON.parse(new TextDecoder().decode(file))));
        else unavailable.add(name);
      }
    } catch (error) {
      console.warn(`Bundled font load failed for "${name}":`, error);
      unavailable.add(name);
    }
    version++;
    loads.delete(name);
  }

  async function readPart(name: string): Promise<FontFile | null> {
    const [file, { unpackFont }] = await Promise.all([
      fetchBundledFont(`/${name}.woff2`),
      import('../files/packed/unpackFont'),
    ]);
    // The drawing library would unpack it anew for each text.
    return file && unpackFont(file);
  }

  return {
    placeOf,
    version: () => version,

    /** Gets the parts with these characters, also those that couldn't be fetched before, and answers where each is then. */
    async load(kind: FallbackKind, characters: string, signal?: AbortSignal): Promise<CharacterPlace[]> {
      unavailable.clear();
      for (;;) {
        signal?.throwIfAborted();
        const places = Array.from(new Set(characters), (character) => placeOf(character, kind));
        const absent = new Set(places.flatMap((place) => place.absent ?? []));
        if (!absent.size) return places;
        for (const name of absent) if (!loads.has(name)) loads.set(name, load(name));
        await Promise.all(Array.from(absent, (name) => loads.get(name)));
      }
    },

    /** Has what couldn't be fetched tried again. */
    forgetUnavailable(): void {
      unavailable.clear();
      version++;
    },
  };
}

/** In the order in which they are tried. The languages share most Chinese characters, each with its own shapes. */
const familiesByKind: Partial<Record<FallbackKind, readonly string[]>> = {
  other: ['noto-sans'],
  cjk: ['noto-sans-sc', 'noto-sans-tc', 'noto-sans-jp', 'noto-sans-kr'],
  'cjk-sc': ['noto-sans-sc', 'noto-sans-tc', 'noto-sans-jp'],
  'cjk-tc': ['noto-sans-tc', 'noto-sans-sc', 'noto-sans-jp'],
  'cjk-jp': ['noto-sans-jp', 'noto-sans-tc', 'noto-sans-sc'],
  'cjk-kr': ['noto-sans-kr', 'noto-sans-tc', 'noto-sans-sc'],
};

/** `parts` has their characters as stylesheets write them: "U+4e00,U+4e03-4e08". */
function partsByCharacter(family: string, parts: Readonly<Record<string, string>>): ReadonlyMap<number, string> {
  const byCharacter = new Map<number, string>();
  for (const [part, ranges] of Object.entries(parts)) {
    for (const range of ranges.split(',')) {
      const [first, last = first] = range
        .slice(2)
        .split('-')
        .map((code) => Number.parseInt(code, 16));
      for (let code = first; code <= last; code++) byCharacter.set(code, `${family}/${part}`);
    }
  }
  return byCharacter;
}
