import type { FontFace } from '../fontStyles';
import type { FontFile, OnlineFontProvider } from './FontFile';

/** Fetches an address for the page; the answer has at least these two. */
export type FontFetch = (address: string, options: RequestInit) => Promise<Pick<Response, 'ok' | 'arrayBuffer'>>;

/** The online services from which fonts can be loaded. */
export interface WebFonts {
  setEnabled(providers: Partial<Record<OnlineFontProvider, boolean>>): void;
  setRemoteFetch(fetch: FontFetch | null): void;
  enabledProviders(): OnlineFontProvider[];
  preloadFamilies(): void;
  listFamilies(provider: OnlineFontProvider): Promise<readonly string[]>;
  familyFaces(family: string): Promise<readonly FontFace[]>;
  fetchFont(
    families: readonly string[],
    style: string,
    characters?: string,
    signal?: AbortSignal,
  ): Promise<{ readonly buffers: readonly FontFile[]; readonly provider: OnlineFontProvider } | null>;
  /** Lets downloads that gave nothing be tried again. */
  resetFailures(family?: string, style?: string): void;
}
