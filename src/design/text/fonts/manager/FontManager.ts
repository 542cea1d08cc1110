/*
 * Keeps the loaded font files by family and style, and fills that registry from the host app, the
 * device, bundled files, a download cache and online services. A request tries these in turn and
 * stops at the first file, which is then stored and registered with the drawing providers and the
 * page. Downloads may hold only some characters, so the characters asked for are noted, and others
 * lead to a new download. Searches for fallback families use the same registry and collect names
 * in two lists. When the choice of fonts changes, cached answers about families are dropped and
 * listeners are told.
 */
import type { CanvasKit, TypefaceFontProvider } from 'canvaskit-wasm';
import type { FontVariation, SceneGraph } from '#design/scene';
import { type FallbackKind, fallbackSpec } from '../fallbacks/fallbackSpec';
import { namedInstanceAxes } from '../files/namedInstanceAxes';
import { isVariableFont } from '../files/sfntTables';
import { UnsupportedFontFormatError } from '../files/UnsupportedFontFormatError';
import { DEFAULT_FONT_FAMILY, fontKeysOfNodes } from '../fontKeys';
import { type FontFace, fontStyleName, parseFontStyle } from '../fontStyles';
import { stripFamilySuffix } from '../stripFamilySuffix';
import { BUILT_IN_FONT_FILES, faceKey } from './builtInFonts';
import type { FontFile, FontSource, OnlineFontProvider } from './FontFile';
import { LocalFonts } from './LocalFonts';
import { registerFontInPage } from './registerFontInPage';
import { TypefaceProviders } from './TypefaceProviders';
import type { FontFetch, WebFonts } from './WebFonts';

/** Keeps what was downloaded, so that it needn't be again. */
export interface DownloadedFontCache {
  /**
   * The file has to hold `characters`: the manager notes them as covered without looking into it.
   */
  read(family: string, style: string, characters: string): Promise<FontFile | null>;
  /**
   * `characters` are all that the download was asked for, those of earlier downloads of the face
   * included.
   */
  write(family: string, style: string, file: FontFile, characters: string): Promise<void>;
}

/**
 * One entry for each family and style. `file` is the newest main file; when another takes its
 * place, the old one moves to `more`.
 */
interface LoadedFace {
  readonly family: string;
  file: FontFile;
  source: FontSource;
  /** Other files of the same face, which have letters that the main one lacks. */
  readonly more: Set<FontFile>;
}

/** All fonts of the design editor: it finds their files and hands them to whatever sets or draws text. None ever leaves. */
export class FontManager {
  readonly #webFonts: WebFonts;
  readonly #providers = new TypefaceProviders();
  readonly #localFonts = new LocalFonts();
  readonly #faces = new Map<string, LoadedFace>();
  /**
   * Reasons by face key, set when the host's loader meets a format that can't be used and removed
   * once it gives a file.
   */
  readonly #unavailable = new Map<string, string>();
  /** The characters that were asked for when a part of a font was downloaded. */
  readonly #coverage = new Map<string, Set<string>>();
  /**
   * Kept by file and then by style, so a face whose main file is replaced gets fresh answers, and
   * the old ones can go with their file.
   */
  readonly #variations = new WeakMap<FontFile, Map<string, FontVariation[] | null>>();
  /**
   * Only requests that are still running; each is taken out when it settles.
   */
  readonly #bundledRequests = new Map<string, Promise<FontFile | null>>();
  readonly #blockedNodes = new Set<string>();
  readonly #fallbacks = { arabic: [] as string[], cjk: [] as string[] };
  /**
   * Searches by script, finished ones included, until forgetFamilyFaces clears them.
   */
  readonly #fallbackSearches = new Map<FallbackKind, Promise<readonly string[]>>();
  #hostStyles = new Map<string, readonly string[]>();
  #familyFaces = new Map<
    string,
    { request: Promise<readonly FontFace[] | null>; faces?: readonly FontFace[] | null }
  >();
  readonly #resetListeners = new Set<() => void>();
  #bundledAddress = defaultAddress;
  #cache: DownloadedFontCache | null = null;
  #userAgent = '';
  #hostLoader: ((family: string, style: string) => Promise<FontFile | null>) | null = null;

  constructor(webFonts: WebFonts) {
    this.#webFonts = webFonts;
  }

  attachProvider(library: CanvasKit, provider: TypefaceFontProvider): void {
    // The provider must be attached first, since fonts for an unknown one are ignored. After that
    // it gets everything that was loaded before it came.
    this.#providers.attach(library, provider);
    for (const { family, file, more } of this.#faces.values()) {
      for (const each of [file, ...more]) this.#providers.register(provider, family, each);
    }
  }

  /** All of them when none is named. */
  detachProvider(provider?: TypefaceFontProvider | null): void {
    this.#providers.detach(provider);
  }

  provider(): TypefaceFontProvider | null {
    return this.#providers.current();
  }

  providerFor(library: CanvasKit): TypefaceFontProvider | null {
    return this.#providers.current(library);
  }

  /** Grows whenever text could look otherwise than before. */
  generation(): number {
    return this.#providers.generation;
  }

  /** Nodes that aren't drawn until their fonts are there. */
  blockNodesUntilFontsResolve(ids: Iterable<string>): void {
    // Ids are kept in a set and not counted: one unblocking is enough however often a node was
    // blocked.
    for (const id of ids) this.#blockedNodes.add(id);
  }

  unblockNodes(ids: Iterable<string>): void {
    for (const id of ids) this.#blockedNodes.delete(id);
  }

  isNodeBlocked(id: string): boolean {
    return this.#blockedNodes.has(id);
  }

  localAccessState(): LocalFonts['access'] {
    return this.#localFonts.access;
  }

  setDownloadedFontCache(cache: DownloadedFontCache | null): void {
    this.#cache = cache;
  }

  setFallbackUserAgent(userAgent: string): void {
    this.#userAgent = userAgent;
  }

  /** Fonts that the app around the page can give. */
  setHostFontLoader(load: ((family: string, style: string) => Promise<FontFile | null>) | null): void {
    this.#hostLoader = load;
  }

  setHostFontCatalog(families: readonly { readonly family: string; readonly styles: readonly string[] }[]): void {
    // Replaces the whole catalogue. Cached faces have to go as well, because the host's styles
    // come first when a family is looked up.
    this.#hostStyles = new Map(families.map(({ family, styles }) => [family, [...styles]]));
    this.forgetFamilyFaces();
  }

  /** Where the fonts that come with the studio lie, by the names of their files. */
  setBundledFontLocator(locate: ((file: string) => string) | null): void {
    this.#bundledAddress = locate ?? defaultAddress;
  }

  setOnlineFontProviders(providers: Partial<Record<OnlineFontProvider, boolean>>): void {
    this.#webFonts.setEnabled(providers);
    this.forgetFamilyFaces();
  }

  setWebFontFetch(fetch: FontFetch | null): void {
    this.#webFonts.setRemoteFetch(fetch);
  }

  resetWebFontFailures(family?: string, style?: string): void {
    this.#webFonts.resetFailures(family, style);
  }

  enabledOnlineFontProviders(): OnlineFontProvider[] {
    return this.#webFonts.enabledProviders();
  }

  preloadWebFontFamilies(): void {
    this.#webFonts.preloadFamilies();
  }

  /** The weights and slants of a family; null when nobody knows it. */
  async familyFaces(family: string): Promise<readonly FontFace[] | null> {
    let entry = this.#familyFaces.get(family);
    if (!entry) {
      entry = { request: this.#findFamilyFaces(family) };
      // Stored before the wait, so that callers who ask meanwhile share one search.
      this.#familyFaces.set(family, entry);
    }
    // Until this is set, loadedFamilyFaces answers undefined. If the families were forgotten
    // during the wait, the result lands in the dropped entry and doesn't bring old faces back.
    entry.faces = await entry.request;
    return entry.faces;
  }

  /** The same without waiting; undefined until somebody has asked. */
  loadedFamilyFaces(family: string): readonly FontFace[] | null | undefined {
    return this.#familyFaces.get(family)?.faces;
  }

  /** Whether the family can have this face, as far as is known. */
  offersFace(family: string, weight: number, italic: boolean): boolean {
    const faces = this.loadedFamilyFaces(family);
    // Both undefined (nobody has asked yet) and null (nobody knows the family) count as yes. Only
    // a known list can rule a face out.
    return !faces || faces.some((face) => face.weight === weight && face.italic === italic);
  }

  /** Calls `listener` when other fonts than before can be had. */
  onFamilyFacesReset(listener: () => void): () => void {
    this.#resetListeners.add(listener);
    return () => {
      this.#resetListeners.delete(listener);
    };
  }

  forgetFamilyFaces(): void {
    this.#familyFaces = new Map();
    this.#fallbackSearches.clear();
    // Listeners come last, so that one who asks again at once finds the caches empty and starts a
    // new search.
    for (const listener of this.#resetListeners) listener();
  }

  async #findFamilyFaces(family: string): Promise<readonly FontFace[] | null> {
    // The device's list is null until it was asked for, which counts here as no fonts. Looking up
    // a family doesn't prompt the user.
    const local = this.#localFonts.list?.filter((font) => font.family === family) ?? [];
    // A host entry wins over the device even if its list of styles is empty; the search then goes
    // on online.
    const styles = this.#hostStyles.get(family) ?? local.map(({ style }) => style);
    if (styles.length) return facesOfStyles(styles);
    const web = await this.#webFonts.familyFaces(family);
    if (web.length) return web;
    // The separator belongs to the prefix, so "Demo" doesn't match "Demo Sans|Bold". For
    // "Demo|Bold", cutting off 4 + 1 characters leaves "Bold".
    const builtIn = Object.keys(BUILT_IN_FONT_FILES).filter((key) => key.startsWith(`${family}|`));
    return builtIn.length ? facesOfStyles(builtIn.map((key) => key.slice(family.length + 1))) : null;
  }

  /** Asks the user for the device's fonts. Texts that lacked them get them now. */
  async requestLocalFontAccess() {
    const fonts = await this.#localFonts.request();
    if (this.#localFonts.access === 'granted') this.forgetFamilyFaces();
    return fonts;
  }

  async listFamilies(): Promise<string[]> {
    return (await this.listFamilyOptions()).map(({ family }) => family);
  }

  /** All families that can be chosen, by name. */
  async listFamilyOptions(): Promise<{ family: string; source: FontSource }[]> {
    // A refusal leaves an empty list instead of null, so opening the list again doesn't ask the
    // user again.
    const local = this.#localFonts.list ?? (await this.requestLocalFontAccess());
    const providers = this.#webFonts.enabledProviders();
    const lists = await Promise.all(providers.map((provider) => this.#webFonts.listFamilies(provider)));
    // The order of filling decides which source is shown. The default family is there first and
    // online services can't take it over; among these the earlier provider wins. The device comes
    // last and overwrites them all.
    const sources = new Map<string, FontSource>([[DEFAULT_FONT_FAMILY, 'bundled']]);
    for (const [index, families] of lists.entries()) {
      for (const family of families) if (!sources.has(family)) sources.set(family, providers[index]);
    }
    for (const { family } of local) sources.set(family, 'local');
    return [...sources]
      .map(([family, source]) => ({ family, source }))
      .sort((one, other) => one.family.localeCompare(other.family));
  }

  /** Finds a font wherever it can be had. `characters` are those that it is wanted for. */
  async loadFont(family: string, style = 'Regular', characters = '', signal?: AbortSignal): Promise<FontFile | null> {
    signal?.throwIfAborted();
    const loaded = this.#faces.get(faceKey(family, style));
    if (loaded) {
      // A provider skips a file that it already has, so repeating this costs little and doesn't
      // raise the generation.
      this.#providers.registerEverywhere(family, loaded.file);
      if (!this.remoteStyleNeedsCoverage(family, style, [...characters])) return loaded.file;
      // Without a new download the part that is there still serves, though some letters may be
      // lacking.
      return (await this.loadRemoteFont(family, style, characters, signal)) ?? loaded.file;
    }
    // Each source is asked only if the one before had nothing, so the network comes last. The
    // first gets no `characters`, because coverage is noted for cached and downloaded files only.
    return (
      (await this.loadLocalFont(family, style)) ??
      (await this.loadCachedFont(family, style, characters)) ??
      (await this.loadRemoteFont(family, style, characters, signal))
    );
  }

  async ensureNodeFont(family: string, weight: number): Promise<void> {
    await this.loadFont(family, fontStyleName(weight, false));
  }

  /** From the device or the studio itself. */
  async loadLocalFont(family: string, style = 'Regular'): Promise<FontFile | null> {
    const loaded = this.#faces.get(faceKey(family, style));
    if (loaded) {
      this.#providers.registerEverywhere(family, loaded.file);
      return loaded.file;
    }
    const local = (await this.#loadHostFont(family, style)) ?? (await this.#localFonts.read(family, style, false));
    if (local) return this.markLoaded(family, style, local, 'local');
    // Reached only when neither the host nor the device has the font.
    const bundled = await this.#loadBundledFont(family, style);
    return bundled && this.markLoaded(family, style, bundled, 'bundled');
  }

  /** From those that were downloaded before. */
  async loadCachedFont(family: string, style = 'Regular', characters = ''): Promise<FontFile | null> {
    // Without a cache the call gives undefined, which ends up as null just like a miss.
    const file = await warnOnFailure(`Downloaded font cache read failed for "${family}" ${style}:`, () =>
      this.#cache?.read(family, style, characters),
    );
    if (!file) return null;
    // The cached file may be a part, too. Noting what it was read for lets a later text with other
    // characters go online.
    this.#noteCoverage(family, style, characters);
    return this.markLoaded(family, style, file, 'cache');
  }

  /** From the online services. */
  async loadRemoteFont(
    family: string,
    style = 'Regular',
    characters = '',
    signal?: AbortSignal,
  ): Promise<FontFile | null> {
    signal?.throwIfAborted();
    const covered = this.#coverage.get(faceKey(family, style));
    // Nothing needs to be fetched if an earlier download was asked for all of these. An empty
    // `characters` says nothing about coverage and doesn't take this way out.
    if (characters && covered && [...characters].every((character) => covered.has(character))) {
      return this.loadedData(family, style);
    }
    // Asks for the old characters together with the new, because the file becomes the main one of
    // its face. With "ab" covered and "cbc" wanted this gives "abc"; sorting makes the same set
    // the same string, whatever the order in the text.
    const wanted = [...new Set([...(covered ?? []), ...characters])].sort().join('');
    try {
      // The name as given comes first, then the one without its suffix; the set drops the second
      // if they are equal.
      const families = [...new Set([family, stripFamilySuffix(family)])];
      const download = await this.#webFonts.fetchFont(families, style, wanted, signal);
      const [file, ...more] = download?.buffers ?? [];
      if (!download || !file) return null;
      // A failed write only warns, and the font is used all the same. Just the first file of the
      // download is kept.
      await warnOnFailure(`Downloaded font cache write failed for "${family}" ${style}:`, () =>
        this.#cache?.write(family, style, file, wanted),
      );
      this.markLoaded(family, style, file, download.provider);
      // Noted only after success. Otherwise a failed download would pass for covered and its
      // characters wouldn't be asked for again.
      this.#noteCoverage(family, style, wanted);
      // Needs the face that markLoaded has just made or updated, since #addFile ignores faces that
      // aren't there.
      for (const each of more) this.#addFile(family, style, each);
      return file;
    } catch (error) {
      // An abort has to reach the caller as a rejection. Other failures become a warning and null,
      // so that text can go on with another font.
      signal?.throwIfAborted();
      console.warn(`Web font fetch failed for "${family}" ${style}:`, error);
      return null;
    }
  }

  /** Takes a font in, or another file of one that was there already. */
  markLoaded(family: string, style: string, file: FontFile, source: FontSource = 'registered'): FontFile {
    const key = faceKey(family, style);
    const face = this.#faces.get(key);
    // The same buffer again changes only the source. Providers that lack the file get it, but the
    // page isn't told twice.
    if (face?.file === file) {
      face.source = source;
      this.#providers.registerEverywhere(family, file);
      return file;
    }
    if (face) {
      // The former main file stays, as it may have letters that the new one lacks, and providers
      // attached later are to get it as well.
      face.more.add(face.file);
      Object.assign(face, { file, source });
    } else this.#faces.set(key, { family, file, source, more: new Set() });
    this.#register(family, style, file);
    return file;
  }

  loadedFontSource(family: string, style: string): FontSource | null {
    return this.#faces.get(faceKey(family, style))?.source ?? null;
  }

  /** Why the device's font can't be used. */
  unavailableReason(family: string, style: string): string | null {
    return this.#unavailable.get(faceKey(family, style)) ?? null;
  }

  /** Whether any style of the family is there. */
  isLoaded(family: string): boolean {
    return [...this.#faces.values()].some((face) => face.family === family);
  }

  isStyleLoaded(family: string, style: string): boolean {
    return this.#faces.has(faceKey(family, style));
  }

  /** Whether only a part of the font was downloaded, and not for all of these characters. */
  remoteStyleNeedsCoverage(family: string, style: string, characters: readonly string[]): boolean {
    const covered = this.#coverage.get(faceKey(family, style));
    // No entry means that the font wasn't taken from the cache or a download, so nothing needs
    // fetching. An empty entry, left by a download without `characters`, lacks every character:
    // the first text that names some leads to a new request.
    return covered !== undefined && characters.some((character) => !covered.has(character));
  }

  loadedData(family: string, style: string): FontFile | null {
    return this.#faces.get(faceKey(family, style))?.file ?? null;
  }

  /** The settings with which a variable font shows the style. */
  namedInstanceVariations(family: string, style: string): FontVariation[] | null {
    const file = this.loadedData(family, style);
    if (!file) return null;
    const known = this.#variations.get(file) ?? new Map<string, FontVariation[] | null>();
    this.#variations.set(file, known);
    // Asks with `has`, because null is an answer too and would otherwise be worked out again each
    // time.
    if (!known.has(style)) known.set(style, namedInstanceAxes(file, style));
    return known.get(style) ?? null;
  }

  collectFontKeys(graph: SceneGraph, nodeIds: Iterable<string>): [family: string, style: string][] {
    return fontKeysOfNodes(graph, nodeIds);
  }

  getCJKFallbackFamilies(): readonly string[] {
    // This is the list itself, not a copy: it grows as more families are found, and earlier ones
    // stay in front.
    return this.#fallbacks.cjk;
  }

  getArabicFallbackFamilies(): readonly string[] {
    return this.#fallbacks.arabic;
  }

  setCJKFallbackFamily(family: string): void {
    addOnce(this.#fallbacks.cjk, family);
  }

  setArabicFallbackFamily(family: string): void {
    addOnce(this.#fallbacks.arabic, family);
  }

  ensureCJKFallback(): Promise<readonly string[]> {
    return this.#searchFallbackOnce('cjk');
  }

  ensureArabicFallback(): Promise<readonly string[]> {
    return this.#searchFallbackOnce('arabic');
  }

  /** Finds families that have these scripts; with `characters` also online where others were found already. */
  async ensureFallbackPack(
    kinds: readonly FallbackKind[] = ['cjk', 'arabic'],
    characters = '',
    signal?: AbortSignal,
  ): Promise<Map<FallbackKind, readonly string[]>> {
    signal?.throwIfAborted();
    const found = await Promise.all(
      kinds.map(async (kind) => {
        // Only plain searches are shared. With a signal, one caller's abort would end the search
        // for the others, and with characters the result depends on the text.
        const isGeneral = !signal && !characters && (kind === 'cjk' || kind === 'arabic');
        const families = isGeneral ? this.#searchFallbackOnce(kind) : this.#findFallbacks(kind, characters, signal);
        return [kind, await families] as const;
      }),
    );
    // An abort during the downloads is swallowed where they are gathered, which would leave a
    // short list that looks complete. This check turns it into a rejection.
    signal?.throwIfAborted();
    return new Map(found);
  }

  async #searchFallbackOnce(kind: 'cjk' | 'arabic'): Promise<readonly string[]> {
    if (this.#fallbacks[kind].length) return this.#fallbacks[kind];
    // A search that found nothing is kept as well and answers at once, until forgetFamilyFaces
    // allows another try.
    const search = this.#fallbackSearches.get(kind) ?? this.#findFallbacks(kind);
    this.#fallbackSearches.set(kind, search);
    return search;
  }

  async #findFallbacks(kind: FallbackKind, characters = '', signal?: AbortSignal): Promise<readonly string[]> {
    signal?.throwIfAborted();
    // Every kind but 'arabic' collects its families in the cjk list, so the result can hold
    // families that were found for another kind.
    const list = this.#fallbacks[kind === 'arabic' ? 'arabic' : 'cjk'];
    const { localFamilies, remoteFamilies } = fallbackSpec(kind, this.#userAgent);
    // One after the other, so that the list keeps the order of `localFamilies`.
    for (const family of localFamilies) {
      signal?.throwIfAborted();
      if (this.isStyleLoaded(family, 'Regular')) {
        addOnce(list, family);
        continue;
      }
      const file =
        (await this.#loadHostFont(family, 'Regular')) ??
        (await this.#localFonts.read(family, undefined, kind === 'cjk')) ??
        (await this.#loadBundledFont(family, 'Regular'));
      if (!file) continue;
      this.markLoaded(family, 'Regular', file, 'fallback');
      addOnce(list, family);
    }
    // Without characters, whatever is there will do. With them the search goes online even if the
    // list has entries, since those may lack the letters.
    if (list.length && !characters) return list;
    const loads = remoteFamilies.map((family) => this.loadRemoteFont(family, 'Regular', characters, signal));
    // Downloads run side by side, but results are taken in the order of `remoteFamilies`, so the
    // speed of the network doesn't change which family comes first. A failed one doesn't cost the
    // others.
    for (const [index, load] of (await Promise.allSettled(loads)).entries()) {
      if (load.status === 'fulfilled' && load.value) addOnce(list, remoteFamilies[index]);
    }
    return list;
  }

  async #loadHostFont(family: string, style: string): Promise<FontFile | null> {
    const key = faceKey(family, style);
    try {
      const file = (await this.#hostLoader?.(family, style)) ?? null;
      // A file that can be used makes an earlier reason void.
      if (file) this.#unavailable.delete(key);
      return file;
    } catch (error) {
      // An unsupported format is remembered for unavailableReason and not logged; other errors are
      // only logged.
      if (error instanceof UnsupportedFontFormatError) this.#unavailable.set(key, error.reason);
      else console.warn(`Host fallback font load failed for "${family}" ${style}:`, error);
      return null;
    }
  }

  async #loadBundledFont(family: string, style: string): Promise<FontFile | null> {
    const path = BUILT_IN_FONT_FILES[faceKey(family, style)];
    if (!path) return null;
    const file = await warnOnFailure(`Bundled font load failed for "${family}" ${style}:`, () =>
      this.fetchBundledFont(path),
    );
    // A variable font counts as not found here, so the caller goes on to its next source.
    return file && !isVariableFont(file) ? file : null;
  }

  /** One of the files that come with the studio. Whoever asks meanwhile gets the same one. */
  fetchBundledFont(path: string): Promise<FontFile | null> {
    const running = this.#bundledRequests.get(path);
    if (running) return running;
    // Taken out after failures too, so that the next call reads the file anew. This runs only once
    // the promise settles, and thus after the line below has stored it.
    const request = this.#readBundledFont(path).finally(() => this.#bundledRequests.delete(path));
    this.#bundledRequests.set(path, request);
    return request;
  }

  async #readBundledFont(path: string): Promise<FontFile | null> {
    // The slash at the front goes, so that a locator gets a plain name: "/demo.ttf" becomes
    // "demo.ttf", and defaultAddress puts the slash back.
    const response = await fetch(this.#bundledAddress(path.replace(/^\//, '')));
    return response.ok ? new Uint8Array(await response.arrayBuffer()) : null;
  }

  #noteCoverage(family: string, style: string, characters: string): void {
    const key = faceKey(family, style);
    // Adds to what was noted before; coverage of a face only grows.
    this.#coverage.set(key, new Set([...(this.#coverage.get(key) ?? []), ...characters]));
  }

  #addFile(family: string, style: string, file: FontFile): void {
    const face = this.#faces.get(faceKey(family, style));
    if (!face || face.more.has(file)) return;
    face.more.add(file);
    this.#register(family, style, file);
  }

  #register(family: string, style: string, file: FontFile): void {
    // Providers know a file by its family alone, while the page is told the style as well.
    this.#providers.registerEverywhere(family, file);
    registerFontInPage(family, style, file);
  }
}

function defaultAddress(file: string): string {
  return `/${file}`;
}

function facesOfStyles(styles: readonly string[]): FontFace[] {
  const faces = styles.map(parseFontStyle);
  // Different style names can mean the same weight and slant. A face stays only where it is the
  // first of its kind, so the order is kept.
  return faces.filter((face, index) => faces.findIndex((each) => isSameFace(each, face)) === index);
}

function isSameFace(one: FontFace, other: FontFace): boolean {
  return one.weight === other.weight && one.italic === other.italic;
}

function addOnce(list: string[], family: string): void {
  if (!list.includes(family)) list.push(family);
}

/** Text goes on without the font. */
async function warnOnFailure<Result>(message: string, load: () => Promise<Result> | undefined): Promise<Result | null> {
  try {
    // The wait belongs inside the `try`: without it, a rejected promise would get past the
    // `catch`.
    return (await load()) ?? null;
  } catch (error) {
    console.warn(message, error);
    return null;
  }
}
