import { createStore, type StoreApi } from 'zustand/vanilla';
import { countView, type FeedWork, feedRevision, loadFeed, markSaved, toggleSavedWork } from '#cloud';
import { failureMessage, isAbort, refusalCode } from '#platform';
import { createPreviews } from './createPreviews';

/** What the feed remembers between two visits of its page. */
export interface FeedCache {
  /** The account that it was loaded for. */
  identity: string;
  /** What the user had done by then that changes the feed. */
  revision: number;
  items: FeedWork[];
  cursor: string | null;
  query: string;
  view: FeedView;
  scrollTop: number;
}

export type FeedView = 'all' | 'saved';

export interface FeedState {
  /** What stands in the search field; `query` follows when the user stops typing. */
  searchText: string;
  query: string;
  view: FeedView;
  items: FeedWork[];
  /** Where the next part begins; null after the last. */
  cursor: string | null;
  isLoading: boolean;
  error: string;
  /** The list has changed too much to go on where it ended. */
  isStale: boolean;
  /** The works that are being saved or taken into use. */
  busy: ReadonlyMap<string, 'save' | 'use'>;
  /** The work whose details are open. */
  details: FeedWork | null;
}

export interface FeedSurroundings {
  identity: string;
  cache: { current: unknown };
  isSignedIn: boolean;
  isCurrent(): boolean;
  /** Whether the device asks for less motion. */
  isStill(): boolean;
  onUse(workId: string): Promise<void>;
  /** For what the user wants to do with a work, or for their own part of the feed. */
  requireLogin(wish?: { id: string; purpose: 'save' | 'use' }): void;
  notify(text: string): void;
}

export type Feed = ReturnType<typeof createFeed>;

/** The feed of published templates for one account: search, parts, previews, and what the user does with a template. */
export function createFeed(surroundings: FeedSurroundings) {
  const { identity, cache, isSignedIn, isCurrent, onUse, requireLogin, notify } = surroundings;
  const remembered = rememberedFeed(cache.current, identity);
  let scrollTop = remembered?.scrollTop ?? 0;
  /** Stands for the load that may change the list. */
  let running: AbortController | null = null;
  let typing: ReturnType<typeof setTimeout> | undefined;

  const store: StoreApi<FeedState> = createStore(() => ({
    searchText: remembered?.query ?? '',
    query: remembered?.query ?? '',
    view: remembered?.view ?? 'all',
    items: remembered?.items ?? [],
    cursor: remembered?.cursor ?? null,
    // The page loads the rest as soon as it shows.
    isLoading: !remembered?.items.length,
    error: '',
    isStale: false,
    busy: new Map(),
    details: null,
  }));
  const previews = createPreviews(remembered?.items[0]?.id ?? null, surroundings.isStill, (gone) =>
    store.setState(({ items }) => ({ items: items.filter(({ id }) => id !== gone) })),
  );

  function remember(): void {
    if (!isCurrent()) return;
    const { items, cursor, query, view } = store.getState();
    const { revision } = feedRevision.getState();
    cache.current = { identity, revision, items, cursor, query, view, scrollTop } satisfies FeedCache;
  }

  /** Loads the part at `cursor`; without one, the list begins anew. */
  async function load(cursor: string | null): Promise<void> {
    if (running || !isCurrent()) return;
    const request = new AbortController();
    running = request;
    const { query, view } = store.getState();
    store.setState({ isLoading: true, error: '', isStale: false });
    const change = await loadFeed({ search: query, view, cursor, limit: 6 }, request.signal).then(
      ({ items, nextCursor }) => ({
        items: cursor ? withNew(store.getState().items, items) : items,
        cursor: nextCursor ?? null,
      }),
      (failure) => ({
        error: isAbort(failure) ? '' : failureMessage(failure),
        isStale: refusalCode(failure) === 'stale-cursor',
      }),
    );
    if (running !== request) return;
    running = null;
    store.setState({ isLoading: false, ...(isCurrent() && change) });
  }

  function stopLoading(): void {
    running?.abort();
    running = null;
    clearTimeout(typing);
    store.setState({ isLoading: false });
  }

  /** Begins anew, for what stands in the search field by now. */
  function reload(change: Partial<FeedState> = {}): void {
    stopLoading();
    previews.clear();
    scrollTop = 0;
    store.setState(({ searchText }) => ({ query: searchText.trim(), items: [], cursor: null, ...change }));
    load(null);
  }

  /** Does one thing with one work for the signed-in user. */
  async function workOn(item: FeedWork, kind: 'save' | 'use', action: () => Promise<void>): Promise<void> {
    if (!isSignedIn) return requireLogin({ id: item.id, purpose: kind });
    if (store.getState().busy.has(item.id) || !isCurrent()) return;
    store.setState(({ busy }) => ({ busy: new Map(busy).set(item.id, kind) }));
    try {
      await action();
    } catch (failure) {
      if (isCurrent()) notify(failureMessage(failure));
    }
    store.setState(({ busy }) => ({ busy: new Map([...busy].filter(([id]) => id !== item.id)) }));
  }

  return {
    store,
    previews,
    /** Where the list was left, to be taken up again when it shows. */
    rememberedScrollTop: scrollTop,

    /** Loads what isn't remembered. The result ends all that is under way. */
    start(): () => void {
      const endings = [store.subscribe(remember), feedRevision.subscribe(() => reload({ details: null }))];
      if (!store.getState().items.length) reload();
      previews.load();
      return () => {
        for (const end of endings) end();
        stopLoading();
        previews.stop();
      };
    },

    scrolledTo(top: number): void {
      scrollTop = top;
      remember();
    },

    search(searchText: string): void {
      store.setState({ searchText });
      clearTimeout(typing);
      typing = setTimeout(() => {
        if (searchText.trim() !== store.getState().query) reload();
      }, typingPauseMs);
    },

    show(view: FeedView): void {
      if (view === 'saved' && !isSignedIn) requireLogin();
      else if (view !== store.getState().view) reload({ view });
    },

    refresh: () => reload({ details: null }),

    loadMore(): void {
      const { cursor, error } = store.getState();
      if (cursor && !error) load(cursor);
    },

    retry(): void {
      const { isStale, cursor, items } = store.getState();
      if (isStale || !items.length) reload();
      else load(cursor);
    },

    openDetails(details: FeedWork): void {
      store.setState({ details });
      countView('work', details.id).catch(() => {}); // a number that lacks one is no loss
    },

    closeDetails: () => store.setState({ details: null }),

    toggleSaved: (item: FeedWork) =>
      workOn(item, 'save', async () => {
        const { saved } = await toggleSavedWork(item.id, !item.saved);
        if (!isCurrent()) return;
        const { items, view } = store.getState();
        store.setState({
          items: items
            .filter(({ id }) => id !== item.id || saved || view !== 'saved')
            .map((shown) => (shown.id === item.id ? markSaved(shown, saved) : shown)),
        });
        notify(saved ? 'Шаблон сохранён' : 'Шаблон убран из сохранённых');
      }),

    use: (item: FeedWork) =>
      workOn(item, 'use', () => {
        remember();
        return onUse(item.id);
      }),
  };
}

const typingPauseMs = 250;

function rememberedFeed(cached: unknown, identity: string): FeedCache | undefined {
  // Only the feed itself writes there.
  const feed = cached as FeedCache | null | undefined;
  return feed?.identity === identity && feed.revision === feedRevision.getState().revision ? feed : undefined;
}

function withNew(listed: FeedWork[], found: FeedWork[]): FeedWork[] {
  const known = new Set(listed.map(({ id }) => id));
  return [...listed, ...found.filter(({ id }) => !known.has(id))];
}
