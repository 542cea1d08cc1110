/*
 * Looks for a font file in one place after the other and hands what it finds to `loaded`, together
 * with its source. `loadFont` runs the whole chain: what is loaded already, then host, device and
 * studio through `loadLocalFont`, then earlier downloads, then the online services.
 * `readHostFont`, `readBundledFont` and `fetchBundledFont` only return a file, so their callers
 * must mark it themselves. A font that can't be had is null, whereas an aborted signal throws.
 */
import { isVariableFont } from '../files/sfntTables';
import { UnsupportedFontFormatError } from '../files/UnsupportedFontFormatError';
import { fontStyleName } from '../fontStyles';
import { stripFamilySuffix } from '../stripFamilySuffix';
import { BUILT_IN_FONT_FILES } from './builtInFonts';
import type { LoadedFonts } from './createLoadedFonts';
import type { FontFile } from './FontFile';
import type { LocalFonts } from './LocalFonts';
import type { WebFonts } from './WebFonts';

export type BundledFontLocator = (file: string) => string;

export type FontSources = ReturnType<typeof createFontSources>;

/** Keeps what was downloaded, so that it needn't be again. */
export interface DownloadedFontCache {
  read(family: string, style: string, characters: string): Promise<FontFile | null>;
  write(family: string, style: string, file: FontFile, characters: string): Promise<void>;
}

/** Where fonts come from: the app around the page, the device, the studio itself, earlier downloads, and online services. */
export function createFontSources(loaded: LoadedFonts, localFonts: LocalFonts, webFonts: WebFonts) {
  // Reasons by `family|style`. Only `readHostFont` writes them, and a later success there removes
  // them.
  const unavailable = new Map<string, string>();
  const bundledRequests = new Map<string, Promise<FontFile | null>>();
  let bundledAddress = defaultAddress;
  let cache: DownloadedFontCache | null = null;
  let loadFromHost: ((family: string, style: string) => Promise<FontFile | null>) | null = null;

  async function readHostFont(family: string, style: string): Promise<FontFile | null> {
    const key = `${family}|${style}`;
    try {
      const file = (await loadFromHost?.(family, style)) ?? null;
      if (file) unavailable.delete(key);
      return file;
    } catch (error) {
      // An unsupported format is kept for `unavailableReason` instead of being logged; other
      // errors are only logged. Both give null, so the search goes on elsewhere.
      if (error instanceof UnsupportedFontFormatError) unavailable.set(key, error.reason);
      else console.warn(`Host fallback font load failed for "${family}" ${style}:`, error);
      return null;
    }
  }

  async function readBundledFont(family: string, style: string): Promise<FontFile | null> {
    const path = BUILT_IN_FONT_FILES[`${family}|${style}`];
    if (!path) return null;
    const message = `Bundled font load failed for "${family}" ${style}:`;
    const file = await warnOnFailure(message, () => fetchBundledFont(path));
    // A variable font is refused here, though `fetchBundledFont` itself would return it.
    return file && !isVariableFont(file) ? file : null;
  }

  /** One of the files that come with the studio. Whoever asks meanwhile gets the same one. */
  function fetchBundledFont(path: string): Promise<FontFile | null> {
    const running = bundledRequests.get(path);
    if (running) return running;
    // The entry goes when the request settles, whether it worked or not, so a failed file can be
    // fetched again later. The locator gets the name without its slash: '/Inter-Bold.ttf' becomes
    // 'Inter-Bold.ttf', from which `defaultAddress` makes '/Inter-Bold.ttf' again.
    const request = fetchFont(bundledAddress(path.replace(/^\//, ''))).finally(() => bundledRequests.delete(path));
    bundledRequests.set(path, request);
    return request;
  }

  function reuse(family: string, style: string): FontFile | null {
    const file = loaded.loadedData(family, style);
    const source = loaded.loadedFontSource(family, style);
    // The same file with the same source adds no further file to the face; `markLoaded` only
    // registers it with the providers once more.
    return file && source && loaded.markLoaded(family, style, file, source);
  }

  /** From the device or the studio itself. A family of the device that lacks the style is there in its nearest one then. */
  async function loadLocalFont(family: string, style = 'Regular'): Promise<FontFile | null> {
    const known = reuse(family, style);
    if (known) return known;
    const host = await readHostFont(family, style);
    const local = host ? { style, file: host } : await localFonts.read(family, style);
    // A file of the host counts as the style that was asked for, while the device may answer with
    // another one. Only an exact match ends the search here.
    if (local?.style === style) return loaded.markLoaded(family, style, local.file, 'local');
    const bundled = await readBundledFont(family, style);
    if (bundled) return loaded.markLoaded(family, style, bundled, 'bundled');
    // If 'Medium' was asked for and the device gave 'Regular', the file is marked as 'Regular' and
    // the answer is still null, so `loadFont` goes on to look for 'Medium' in the cache and
    // online.
    if (local && !loaded.isStyleLoaded(family, local.style))
      loaded.markLoaded(family, local.style, local.file, 'local');
    return null;
  }

  /** From those that were downloaded before. */
  async function loadCachedFont(family: string, style = 'Regular', characters = ''): Promise<FontFile | null> {
    const message = `Downloaded font cache read failed for "${family}" ${style}:`;
    const file = await warnOnFailure(message, () => cache?.read(family, style, characters));
    if (!file) return null;
    loaded.markLoaded(family, style, file, 'cache');
    // Must come after `markLoaded`, since coverage is noted only for a face that is there. Without
    // characters an empty set is noted, so any character asked for later counts as lacking.
    loaded.noteCoverage(family, style, characters);
    return file;
  }

  /** From the online services. */
  async function loadRemoteFont(
    family: string,
    style = 'Regular',
    characters = '',
    signal?: AbortSignal,
  ): Promise<FontFile | null> {
    signal?.throwIfAborted();
    const covered = loaded.coveredCharacters(family, style);
    // Without characters this shortcut doesn't apply, and the online services are asked.
    if (characters && covered && [...characters].every((character) => covered.has(character))) {
      return loaded.loadedData(family, style);
    }
    // The new file becomes the main one of the face, so it is requested with the earlier
    // characters too: 'ab' covered and 'bc' asked for give 'abc'. Sorting makes the text the same
    // in whatever order they came.
    const wanted = [...new Set([...(covered ?? []), ...characters])].sort().join('');
    try {
      const families = [...new Set([family, stripFamilySuffix(family)])];
      const download = await webFonts.fetchFont(families, style, wanted, signal);
      const [file, ...more] = download?.buffers ?? [];
      if (!download || !file) return null;
      const message = `Downloaded font cache write failed for "${family}" ${style}:`;
      // A cache that can't be written only causes a warning; the font is used all the same.
      await warnOnFailure(message, () => cache?.write(family, style, file, wanted));
      loaded.markLoaded(family, style, file, download.provider);
      loaded.noteCoverage(family, style, wanted);
      for (const each of more) loaded.addFontFile(family, style, each);
      return file;
    } catch (error) {
      // An abort is passed on to the caller and isn't logged as a failed download.
      signal?.throwIfAborted();
      console.warn(`Web font fetch failed for "${family}" ${style}:`, error);
      return null;
    }
  }

  /** Finds a font wherever it can be had. `characters` are those that it is wanted for. */
  async function loadFont(
    family: string,
    style = 'Regular',
    characters = '',
    signal?: AbortSignal,
  ): Promise<FontFile | null> {
    signal?.throwIfAborted();
    const known = reuse(family, style);
    // A font without noted coverage counts as whole and is returned at once. One that lacks some
    // of the characters is asked for online, and stays in use if nothing comes.
    if (known && !loaded.remoteStyleNeedsCoverage(family, style, [...characters])) return known;
    if (known) return (await loadRemoteFont(family, style, characters, signal)) ?? known;
    return (
      (await loadLocalFont(family, style)) ??
      (await loadCachedFont(family, style, characters)) ??
      (await loadRemoteFont(family, style, characters, signal))
    );
  }

  return {
    loadFont,
    loadLocalFont,
    loadCachedFont,
    loadRemoteFont,
    readHostFont,
    readBundledFont,
    fetchBundledFont,
    async ensureNodeFont(family: string, weight: number): Promise<void> {
      await loadFont(family, fontStyleName(weight, false));
    },
    /** Why the device's font can't be used. */
    unavailableReason: (family: string, style: string) => unavailable.get(`${family}|${style}`) ?? null,

    setDownloadedFontCache(store: DownloadedFontCache | null): void {
      cache = store;
    },
    /** Fonts that the app around the page can give. */
    setHostFontLoader(load: typeof loadFromHost): void {
      loadFromHost = load;
    },
    setBundledFontLocator(locate: BundledFontLocator | null): void {
      bundledAddress = locate ?? defaultAddress;
    },
  };
}

function defaultAddress(file: string): string {
  return `/${file}`;
}

/**
 * An error status or an HTML page gives null, but a failed connection rejects. `readBundledFont`
 * turns that into a warning; those who call `fetchBundledFont` directly have to handle it.
 */
async function fetchFont(address: string): Promise<FontFile | null> {
  const response = await fetch(address);
  // Some servers answer with a page where there is no file.
  const isPage = response.headers.get('Content-Type')?.includes('text/html');
  return response.ok && !isPage ? new Uint8Array(await response.arrayBuffer()) : null;
}

/** Text goes on without the font. */
async function warnOnFailure<Result>(message: string, load: () => Promise<Result> | undefined): Promise<Result | null> {
  try {
    // Awaited inside the `try`, so that rejections are caught as well. Undefined, as when no cache
    // is set, becomes null.
    return (await load()) ?? null;
  } catch (error) {
    console.warn(message, error);
    return null;
  }
}
