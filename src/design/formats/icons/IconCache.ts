/*
 * Answers requests for icons from memory and fetches what is lacking, grouped by collection.
 * `icons` and `previews` take the same path: `#load` waits until the names are settled as known or
 * missing, then `#answer` builds the result from the stored markup. A failed request settles
 * nothing, so a later call asks again. Lists and collections are held as promises, which lets
 * simultaneous callers share one request, while searches go to the client each time.
 */
import { type IconData, type IconMarkup, parseIconName } from './IconData';
import {
  type IconCollection,
  IconifyClient,
  type IconSearchOptions,
  type IconSearchResult,
  type IconSetInfo,
} from './IconifyClient';
import { iconToVectorPaths } from './iconToVectorPaths';

/** Where the editor gets icons from. All names are full ones; icons that nobody knows are absent from the answers. */
export interface IconProvider {
  search(query: string, options?: IconSearchOptions): Promise<IconSearchResult>;
  icons(fullNames: readonly string[], size: number): Promise<Map<string, IconData>>;
  /** Each as SVG text. It comes from elsewhere: show it as an image, which runs nothing. */
  previews(fullNames: readonly string[]): Promise<Map<string, string>>;
  collections(): Promise<readonly IconSetInfo[]>;
  browse(prefix: string): Promise<readonly string[]>;
}

/** Asks the service for each icon once, for many at a time. */
export class IconCache implements IconProvider {
  readonly #client: IconifyClient;
  readonly #markups = new Map<string, Required<IconMarkup>>();
  readonly #drawn = new Map<string, IconData>();
  /**
   * Full names that a successful answer didn't contain. They are never removed, so this cache
   * doesn't ask for them again.
   */
  readonly #missing = new Set<string>();
  /**
   * By full name; all names of one batch share the same promise.
   */
  readonly #pending = new Map<string, Promise<void>>();
  readonly #lists = new Map<string, Promise<readonly string[]>>();
  #collections: Promise<readonly IconSetInfo[]> | undefined;

  constructor(client: IconifyClient = new IconifyClient()) {
    this.#client = client;
  }

  search(query: string, options?: IconSearchOptions): Promise<IconSearchResult> {
    return this.#client.search(query, options);
  }

  async icons(fullNames: readonly string[], size: number): Promise<Map<string, IconData>> {
    return this.#answer(fullNames, (fullName, markup) => {
      // The size is part of the key because the paths are drawn for it: "24 mdi:home" and "32
      // mdi:home" are kept apart.
      const key = `${size} ${fullName}`;
      const icon = this.#drawn.get(key) ?? drawIcon(fullName, markup, size);
      this.#drawn.set(key, icon);
      return icon;
    });
  }

  async previews(fullNames: readonly string[]): Promise<Map<string, string>> {
    return this.#answer(fullNames, (_, markup) => iconToSvg(markup));
  }

  collections(): Promise<readonly IconSetInfo[]> {
    // The promise is stored, not its result, so calls made during the request join it. A failure
    // clears the field before it is passed on; otherwise every later call would get the same
    // rejection.
    this.#collections ??= this.#client.collections().catch((failure) => {
      this.#collections = undefined;
      throw failure;
    });
    return this.#collections;
  }

  browse(prefix: string): Promise<readonly string[]> {
    const known = this.#lists.get(prefix);
    if (known) return known;
    const list = this.#client.collectionIcons(prefix).catch((failure) => {
      this.#lists.delete(prefix);
      throw failure;
    });
    this.#lists.set(prefix, list);
    return list;
  }

  async #answer<Value>(
    fullNames: readonly string[],
    make: (fullName: string, markup: Required<IconMarkup>) => Value,
  ): Promise<Map<string, Value>> {
    await this.#load(fullNames);
    // Follows the order of the names asked for; a repeated name ends up as one entry.
    return new Map(
      fullNames.flatMap((fullName): [string, Value][] => {
        const markup = this.#markups.get(fullName);
        return markup ? [[fullName, make(fullName, markup)]] : [];
      }),
    );
  }

  /**
   * Nothing is awaited between the look at `#pending` and the registration in `#request`, so two
   * overlapping calls can't both fetch the same name.
   */
  async #load(fullNames: readonly string[]): Promise<void> {
    const requests = new Set<Promise<void>>();
    const wanted = new Map<string, Set<string>>();
    for (const fullName of fullNames) {
      if (this.#markups.has(fullName) || this.#missing.has(fullName)) continue;
      const pending = this.#pending.get(fullName);
      if (pending) {
        requests.add(pending);
        continue;
      }
      const parsed = parseIconName(fullName);
      // Requests start only after this loop, so a malformed name fails the whole call before
      // anything new is sent.
      if (!parsed)
        throw new Error(`Invalid icon name "${fullName}". Use prefix:name format (e.g. lucide:heart, mdi:home)`);
      wanted.set(parsed.prefix, (wanted.get(parsed.prefix) ?? new Set()).add(parsed.name));
    }
    for (const [prefix, names] of wanted) {
      const all = [...names];
      // At most 100 names go into one request: 250 names of a collection make batches of 100, 100
      // and 50.
      for (let start = 0; start < all.length; start += 100)
        requests.add(this.#request(prefix, all.slice(start, start + 100)));
    }
    // Rejects with the first failure, but the other batches run on and still fill the cache.
    await Promise.all(requests);
  }

  #request(prefix: string, names: readonly string[]): Promise<void> {
    const request = this.#client
      .fetchCollection(prefix, names)
      .then((collection) => this.#keep(prefix, names, collection))
      .finally(() => {
        // Runs after success and failure alike, and later than the registration below, since
        // promise callbacks wait for the current code to end. The comparison keeps it from
        // removing an entry that belongs to another request.
        for (const name of names)
          if (this.#pending.get(`${prefix}:${name}`) === request) this.#pending.delete(`${prefix}:${name}`);
      });
    for (const name of names) this.#pending.set(`${prefix}:${name}`, request);
    return request;
  }

  #keep(
    prefix: string,
    names: readonly string[],
    { icons, aliases = {}, width = 24, height = 24 }: IconCollection,
  ): void {
    for (const name of names) {
      // An alias is followed for one step: "house" with the parent "home" is stored under its own
      // name with the markup of "home".
      const icon = own(icons, name) ?? own(icons, own(aliases, name)?.parent ?? '');
      if (!icon) this.#missing.add(`${prefix}:${name}`);
      else {
        // The icon's own size goes before the collection's, and 24 stands in where both are
        // absent.
        const { body, width: ownWidth = width, height: ownHeight = height } = icon;
        this.#markups.set(`${prefix}:${name}`, { body, width: ownWidth, height: ownHeight });
      }
    }
  }
}

/** For editors that are given no other. */
export const defaultIconProvider: IconProvider = new IconCache();

/** Names come from people, who may ask for "constructor". */
function own<Value>(record: Readonly<Record<string, Value>>, name: string): Value | undefined {
  return Object.hasOwn(record, name) ? record[name] : undefined;
}

function drawIcon(fullName: string, markup: Required<IconMarkup>, size: number): IconData {
  const { prefix, name } = parseIconName(fullName) ?? { prefix: '', name: fullName };
  return iconToVectorPaths(markup, prefix, name, markup.width, markup.height, size);
}

function iconToSvg({ body, width, height }: Required<IconMarkup>): string {
  // As a document of its own, the SVG must declare the prefix that its body uses, or XML parsers
  // reject it.
  const xlink = body.includes('xlink:') ? ' xmlns:xlink="http://www.w3.org/1999/xlink"' : '';
  // One em high and as wide as the proportions ask: 32 by 16 gives a width of 2em.
  const size = `width="${width / height}em" height="1em" viewBox="0 0 ${width} ${height}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg"${xlink} ${size}>${body}</svg>`;
}
