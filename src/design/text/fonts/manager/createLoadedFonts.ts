import type { CanvasKit, TypefaceFontProvider } from 'canvaskit-wasm';
import type { FontVariation } from '#design/scene';
import { namedInstanceAxes } from '../files/namedInstanceAxes';
import type { FontFile, FontSource } from './FontFile';
import { registerFontInPage } from './registerFontInPage';
import { TypefaceProviders } from './TypefaceProviders';

export type LoadedFonts = ReturnType<typeof createLoadedFonts>;

interface LoadedFace {
  readonly family: string;
  file: FontFile;
  source: FontSource;
  /** Other files of the same face, which have letters that the main one lacks. */
  readonly more: Set<FontFile>;
  /** The characters for which a part of it was downloaded. */
  covered?: ReadonlySet<string>;
}

/** The fonts that are there, for whatever sets or draws text. None ever leaves. */
export function createLoadedFonts() {
  const providers = new TypefaceProviders();
  const faces = new Map<string, LoadedFace>();
  const variations = new WeakMap<FontFile, Map<string, FontVariation[] | null>>();
  const faceOf = (family: string, style: string) => faces.get(`${family}|${style}`);

  function register(family: string, style: string, file: FontFile): void {
    const { generation } = providers;
    providers.registerEverywhere(family, file);
    // Nothing on the page asks for a part by its name, and only texts with its letters look otherwise.
    if (faceOf(family, style)?.source === 'part') providers.generation = generation;
    else registerFontInPage(family, style, file);
  }

  return {
    attachProvider(library: CanvasKit, provider: TypefaceFontProvider): void {
      providers.attach(library, provider);
      for (const { family, file, more } of faces.values()) {
        for (const each of [file, ...more]) providers.register(provider, family, each);
      }
    },
    /** All of them when none is named. */
    detachProvider: (provider?: TypefaceFontProvider | null) => providers.detach(provider),
    provider: () => providers.current(),
    providerFor: (library: CanvasKit) => providers.current(library),
    textContext: () => providers.context(),
    /** Grows with each font that isn't a part for some letters. */
    wholeGeneration: () => providers.generation,

    /** Takes a font in, or another file of one that was there already. */
    markLoaded(family: string, style: string, file: FontFile, source: FontSource = 'registered'): FontFile {
      const face = faceOf(family, style);
      if (face?.file === file) {
        face.source = source;
        providers.registerEverywhere(family, file);
        return file;
      }
      if (face) {
        face.more.add(face.file);
        Object.assign(face, { file, source });
      } else faces.set(`${family}|${style}`, { family, file, source, more: new Set() });
      register(family, style, file);
      return file;
    },
    addFontFile(family: string, style: string, file: FontFile): void {
      const face = faceOf(family, style);
      if (!face || face.more.has(file)) return;
      face.more.add(file);
      register(family, style, file);
    },

    loadedData: (family: string, style: string) => faceOf(family, style)?.file ?? null,
    loadedFontSource: (family: string, style: string) => faceOf(family, style)?.source ?? null,
    isStyleLoaded: (family: string, style: string) => faceOf(family, style) !== undefined,
    /** Whether any style of the family is there. */
    isLoaded: (family: string) => [...faces.values()].some((face) => face.family === family),

    coveredCharacters: (family: string, style: string) => faceOf(family, style)?.covered,
    /** Notes for which characters a part of the font was downloaded. */
    noteCoverage(family: string, style: string, characters: string): void {
      const face = faceOf(family, style);
      if (face) face.covered = new Set([...(face.covered ?? []), ...characters]);
    },
    /** Whether only a part of the font was downloaded, and not for all of these characters. */
    remoteStyleNeedsCoverage(family: string, style: string, characters: readonly string[]): boolean {
      const covered = faceOf(family, style)?.covered;
      return covered !== undefined && characters.some((character) => !covered.has(character));
    },

    /** The settings with which a variable font shows the style. */
    namedInstanceVariations(family: string, style: string): FontVariation[] | null {
      const file = faceOf(family, style)?.file;
      if (!file) return null;
      const known = variations.get(file) ?? new Map<string, FontVariation[] | null>();
      variations.set(file, known);
      if (!known.has(style)) known.set(style, namedInstanceAxes(file, style));
      return known.get(style) ?? null;
    },
  };
}
