import { createStore, type StoreApi } from 'zustand/vanilla';

/** Everybody's publications, those that the user saved, or the user's own. */
export type PublicationTab = 'templates' | 'saved' | 'yours';

export interface PublicationList<Publication> {
  tab: PublicationTab;
  query: string;
  /** Those of one page. */
  publications: readonly Publication[];
  /** The first page is 0. */
  page: number;
  hasMore: boolean;
  isLoading: boolean;
  hasFailed: boolean;
}

interface PublicationSource<Publication> {
  isSignedIn: boolean;
  /** Whether the user still looks at the list. */
  isWanted(): boolean;
  fetchPage(
    view: 'all' | 'mine' | 'saved',
    query: string,
    offset: number,
  ): Promise<{ publications: Publication[]; hasMore: boolean }>;
}

/** What people published of one kind, page by page, for the tab and the words that the user chose. */
export function createPublicationList<Publication>(source: PublicationSource<Publication>) {
  const store: StoreApi<PublicationList<Publication>> = createStore(() => ({
    tab: 'templates',
    query: '',
    publications: [],
    page: 0,
    hasMore: false,
    // Whoever shows the list has it loaded at once.
    isLoading: true,
    hasFailed: false,
  }));
  let pause: ReturnType<typeof setTimeout> | undefined;
  /** Stands for the load that may change the list. */
  let latestLoad: object = {};

  /** Loads the page after a moment, in which the user may go on typing. What is shown stays until then. */
  function load(): void {
    const thisLoad = {};
    latestLoad = thisLoad;
    clearTimeout(pause);
    const { tab, query, page } = store.getState();
    const isListed = source.isSignedIn || tab === 'templates';
    store.setState({ isLoading: isListed, hasFailed: false });
    if (!isListed) return;
    pause = setTimeout(async () => {
      if (!source.isWanted()) return;
      const answer = await source.fetchPage(views[tab], query, page * publicationsPerPage).catch(() => null);
      if (latestLoad !== thisLoad || !source.isWanted()) return;
      // The last one of this page may be gone.
      if (answer?.publications.length === 0 && page > 0) turnPage(-1);
      else store.setState({ isLoading: false, ...(answer ?? { hasFailed: true }) });
    }, typingPauseMs);
  }

  function turnPage(by: 1 | -1): void {
    store.setState(({ page }) => ({ publications: [], page: page + by, hasMore: by === -1 }));
    load();
  }

  return {
    store,
    load,
    turnPage,

    show(tab: PublicationTab, query: string): void {
      store.setState({ tab, query: query.trim(), publications: [], page: 0, hasMore: false });
      load();
    },
  };
}

const views = { templates: 'all', saved: 'saved', yours: 'mine' } as const;

/** As many as the server sends at once. */
const publicationsPerPage = 24;

const typingPauseMs = 200;
