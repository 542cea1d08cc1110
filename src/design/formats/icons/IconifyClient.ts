/*
 * Fetches icons, lists and search results from the service and checks each answer against a zod
 * schema before handing it on. Requests pass through `#get`, which builds the address and sets the
 * time limit, and a status that isn't ok becomes an error. Unreadable answers about sets, lists
 * and icons throw too, whereas a search answer of the wrong shape counts as no results. Nothing is
 * remembered between calls.
 */
import { z } from 'zod';

/** A collection of icons that the service offers. */
export interface IconSetInfo {
  readonly prefix: string;
  readonly name: string;
  readonly total: number;
  readonly category: string | null;
  readonly license: string | null;
  /** Whether its icons bring colours of their own. */
  readonly multicolor: boolean;
}

export interface IconSearchOptions {
  readonly limit?: number;
  readonly prefix?: string;
}

export interface IconSearchResult {
  /** Full names. */
  readonly icons: readonly string[];
  readonly total: number;
  readonly collections: Readonly<Record<string, unknown>>;
}

/** Icons of one collection, as the service sends them. */
export type IconCollection = z.infer<typeof iconCollection>;

const text = z.string();
const names = z.array(text);
/**
 * Zero or a negative number fails the whole answer, so whoever divides by a given height needn't
 * check it.
 */
const size = z.number().positive().optional();
const iconCollection = z.object({
  icons: z.record(text, z.object({ body: text, width: size, height: size })),
  aliases: z.record(text, z.object({ parent: text })).optional(),
  width: size,
  height: size,
});
const setList = z.record(
  text,
  z.object({
    name: text,
    total: z.number(),
    category: text.optional(),
    license: z.object({ title: text.optional() }).optional(),
    palette: z.boolean().optional(),
    hidden: z.boolean().optional(),
  }),
);
const iconList = z.object({
  uncategorized: names.optional(),
  categories: z.record(text, names).default({}),
  hidden: names.optional(),
});
/**
 * A field that is absent gets its own default, but one of the wrong type replaces the entire
 * answer: a `total` of "12" loses the icons as well.
 */
const searchAnswer = z
  .object({
    icons: names.default([]),
    total: z.number().default(0),
    collections: z.record(text, z.unknown()).default({}),
  })
  .catch({ icons: [], total: 0, collections: {} });

/** Asks the public service for icons. Nothing is asked again by itself. */
export class IconifyClient {
  readonly #request: typeof fetch;
  readonly #baseUrl: string;

  /**
   * The arrow function calls `fetch` as a plain function. Kept in a field and called through
   * `this`, the browser's own `fetch` would get the client as its receiver and throw.
   */
  constructor(request: typeof fetch = (...args) => fetch(...args), baseUrl = 'https://api.iconify.design') {
    this.#request = request;
    this.#baseUrl = baseUrl;
  }

  async fetchCollection(prefix: string, iconNames: readonly string[]): Promise<IconCollection> {
    // The prefix is encoded to stay one segment of the path. The names share a single parameter,
    // separated by commas.
    const response = await this.#get(`/${encodeURIComponent(prefix)}.json`, { icons: iconNames.join(',') });
    if (!response.ok) throw new Error(`Iconify API error: ${response.status} for prefix "${prefix}"`);
    return read(iconCollection, await response.text(), `Iconify API returned unexpected icons for "${prefix}"`);
  }

  async collections(): Promise<IconSetInfo[]> {
    const answer = await this.#getText('/collections');
    const sets = read(setList, answer, 'Iconify API returned an unexpected set list');
    // The set's prefix is the key of its entry. Hidden sets are dropped, and absent details become
    // null, or false for the palette.
    return Object.entries(sets)
      .filter(([, { hidden }]) => !hidden)
      .map(([prefix, { name, total, category = null, license, palette = false }]) => {
        return { prefix, name, total, category, license: license?.title ?? null, multicolor: palette };
      });
  }

  /** The full names of a collection's icons. */
  async collectionIcons(prefix: string): Promise<string[]> {
    const answer = await this.#getText('/collection', { prefix });
    const list = read(iconList, answer, `Iconify API returned an unexpected list for "${prefix}"`);
    // The set removes repeats, as an icon can stand in several categories. Names listed only under
    // `hidden` don't get in.
    const all = [...(list.uncategorized ?? []), ...Object.values(list.categories).flat()];
    return [...new Set(all)].map((name) => `${prefix}:${name}`);
  }

  async search(query: string, { limit, prefix }: IconSearchOptions = {}): Promise<IconSearchResult> {
    const response = await this.#get('/search', {
      query,
      ...(limit !== undefined && { limit: `${limit}` }),
      ...(prefix !== undefined && { prefix }),
    });
    if (!response.ok) throw new Error(`Iconify search error: ${response.status}`);
    // The schema's fallback covers JSON of the wrong shape only; a body that isn't JSON rejects
    // here.
    const { icons, total, collections } = searchAnswer.parse(await response.json());
    // Cuts the list to the limit, or to five without one. `total` stays as the service gave it, so
    // it can exceed the number of icons returned.
    return { icons: icons.slice(0, limit ?? 5), total, collections };
  }

  async #getText(path: string, query?: Record<string, string>): Promise<string> {
    const response = await this.#get(path, query);
    if (!response.ok) throw new Error(`Iconify API error: ${response.status} for ${path}`);
    return response.text();
  }

  #get(path: string, query: Record<string, string> = {}): Promise<Response> {
    const search = new URLSearchParams(query).toString();
    const address = this.#baseUrl + path + (search && `?${search}`);
    // The ten seconds cover reading the body too, since the signal stays tied to the response. The
    // search part is left off when there are no parameters.
    return this.#request(address, { signal: AbortSignal.timeout(10_000) });
  }
}

/**
 * Broken JSON and a wrong shape give the same message, with the original error kept as `cause`.
 */
function read<Schema extends z.ZodType>(schema: Schema, answer: string, fault: string): z.infer<Schema> {
  try {
    return schema.parse(JSON.parse(answer));
  } catch (cause) {
    throw new Error(fault, { cause });
  }
}
