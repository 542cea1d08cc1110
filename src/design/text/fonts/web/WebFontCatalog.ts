/*
 * Gets font files and lists of families from the enabled providers, through the fetch function
 * that the host sets; without one, nothing is requested. `fetchFont` goes through families and
 * providers until one gives files. Below it, `#download` remembers failures and shares running
 * downloads, and `#load` asks the provider's resolver for addresses and fetches their bytes. A
 * provider's errors turn into an empty result, so that the next one gets its turn, while an abort
 * is thrown on to the caller.
 */
import { type FontFace, parseFontStyle } from '../fontStyles';
import type { FontFile, OnlineFontProvider } from '../manager/FontFile';
import type { FontFetch, WebFonts } from '../manager/WebFonts';
import { createProviderResolver, type ProviderResolver } from './createProviderResolver';

/** In the order in which they are asked. */
const providers: readonly OnlineFontProvider[] = ['google', 'fontsource', 'bunny', 'fontshare'];

/** Loads fonts from online services: those that the host allows, through the host. Nothing is asked twice. */
export class WebFontCatalog implements WebFonts {
  #enabled = new Set<OnlineFontProvider>(['google', 'fontsource']);
  #fetch: FontFetch | null = null;
  /**
   * Promises rather than results, so that callers who come while a list is still loading wait for
   * the same one.
   */
  #resolvers = new Map<OnlineFontProvider, Promise<ProviderResolver>>();
  /** By provider, family, style and characters: what gave nothing, and what is on its way. */
  readonly #failures = new Map<string, { readonly family: string; readonly style: string }>();
  readonly #downloads = new Map<string, Promise<FontFile[]>>();

  setEnabled(enabled: Partial<Record<OnlineFontProvider, boolean>>): void {
    // This replaces the whole choice: `{ bunny: true }` turns all the others off.
    this.#enabled = new Set(providers.filter((provider) => enabled[provider] === true));
    this.#failures.clear();
  }

  setRemoteFetch(fetch: FontFetch | null): void {
    this.#fetch = fetch;
    // Each resolver keeps the fetch function it was made with, so a new function needs new
    // resolvers.
    this.#resolvers = new Map();
    this.#failures.clear();
  }

  resetFailures(family?: string, style?: string): void {
    for (const [key, failure] of this.#failures) {
      // An argument left out matches everything: with a family alone, all of its styles are
      // forgotten, and with neither, all failures.
      const isMeant = (family ?? failure.family) === failure.family && (style ?? failure.style) === failure.style;
      if (isMeant) this.#failures.delete(key);
    }
  }

  enabledProviders(): OnlineFontProvider[] {
    return providers.filter((provider) => this.#enabled.has(provider));
  }

  preloadFamilies(): void {
    // The names are dropped here; what stays is the resolver in `#resolvers`. A failed list
    // doesn't surface, since `listFamilies` catches it.
    for (const provider of this.enabledProviders()) void this.listFamilies(provider);
  }

  async listFamilies(provider: OnlineFontProvider): Promise<readonly string[]> {
    const resolver = await this.#resolver(provider).catch(() => null);
    return [...new Set(resolver?.families)].sort((one, other) => one.localeCompare(other));
  }

  async familyFaces(family: string): Promise<readonly FontFace[]> {
    // The first provider that knows the family answers alone; faces of several aren't merged.
    for (const provider of this.#fetch ? this.enabledProviders() : []) {
      try {
        const faces = (await this.#resolver(provider))?.facesOf(family) ?? [];
        if (faces.length) return faces;
      } catch (error) {
        console.warn(`[fonts] ${provider} could not list the faces of ${family}:`, error);
      }
    }
    return [];
  }

  async fetchFont(
    families: readonly string[],
    style: string,
    characters = '',
    signal?: AbortSignal,
  ): Promise<{ readonly buffers: readonly FontFile[]; readonly provider: OnlineFontProvider } | null> {
    signal?.throwIfAborted();
    if (!this.#fetch) return null;
    // All providers are asked for the first name before any is asked for the second, so the order
    // of `families` outweighs that of the providers.
    for (const family of families) {
      for (const provider of this.enabledProviders()) {
        const buffers = await this.#download(provider, family, style, characterSetKey(characters), signal);
        if (buffers.length) return { buffers, provider };
      }
    }
    return null;
  }

  /** Without a signal, all who ask meanwhile share one download, which nobody can end for the others. */
  async #download(
    provider: OnlineFontProvider,
    family: string,
    style: string,
    characters: string,
    signal?: AbortSignal,
  ): Promise<FontFile[]> {
    const key = [provider, family, style, characters].join('|');
    if (this.#failures.has(key)) return [];
    // A caller with a signal neither joins a shared download nor offers its own, so its abort ends
    // nobody else's.
    const shared = signal ? undefined : this.#downloads.get(key);
    const download = shared ?? this.#load(provider, family, style, characters, signal);
    if (!signal && !shared) this.#downloads.set(key, download);
    try {
      const files = await download;
      // An aborted download throws above and never gets here, so it isn't remembered as a failure.
      if (!files.length) this.#failures.set(key, { family, style });
      return files;
    } finally {
      // Only the download that is registered gets removed; one with a signal leaves a shared one
      // under the same key in place.
      if (this.#downloads.get(key) === download) this.#downloads.delete(key);
    }
  }

  async #load(
    provider: OnlineFontProvider,
    family: string,
    style: string,
    characters: string,
    signal?: AbortSignal,
  ): Promise<FontFile[]> {
    try {
      const resolver = await this.#resolver(provider);
      signal?.throwIfAborted();
      const addresses = (await resolver?.filesOf(family, parseFontStyle(style), characters, signal)) ?? [];
      const files = await Promise.all(
        addresses.map(async (address) => {
          const response = await this.#fetch?.(address, signal ? { signal } : {});
          // A file with an error status is left out and the others are kept, but a fetch that
          // rejects empties the whole result.
          return response?.ok ? [new Uint8Array(await response.arrayBuffer())] : [];
        }),
      );
      signal?.throwIfAborted();
      return files.flat();
    } catch {
      signal?.throwIfAborted();
      return [];
    }
  }

  /** A service that doesn't answer isn't asked again until the way to it changes. */
  async #resolver(provider: OnlineFontProvider): Promise<ProviderResolver | null> {
    if (!this.#fetch) return null;
    const resolver = this.#resolvers.get(provider) ?? createProviderResolver(provider, this.#fetch);
    // Nothing is awaited before this, so two calls in a row can't both create a resolver.
    this.#resolvers.set(provider, resolver);
    return resolver;
  }
}

/** The same for all texts with the same characters. */
function characterSetKey(text: string): string {
  // "hello" and "hole" both become "ehlo". The set goes by code points, so surrogate pairs stay
  // whole.
  return [...new Set(text)].sort().join('');
}
