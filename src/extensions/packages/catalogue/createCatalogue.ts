import { createStore, type StoreApi } from 'zustand/vanilla';
import {
  countInstall,
  countView,
  deletePackage,
  getPublishedPlugin,
  listPackages,
  type PackagePublication,
  togglePackageSaved,
} from '#cloud';
import type { RequestAge } from '#extensions/plugins';
import { failureMessage, serverOrigin } from '#platform';
import type { PackageKind } from '../PackageKind';
import { installPublication } from './installPublication';

export interface CatalogueState {
  packages: readonly PackagePublication[];
  /** How many publications come before these. */
  offset: number;
  hasMore: boolean;
  isLoading: boolean;
  hasFailed: boolean;
  /** What is being done with a publication. Meanwhile nothing else can be. */
  busy: { id: string; kind: 'install' | 'save' | 'remove' } | null;
  /** The publication of which all is shown. */
  details: PackagePublication | null;
}

export interface CatalogueSurroundings {
  kind: PackageKind;
  isSignedIn: boolean;
  requestAge: RequestAge;
  /** To save a publication. */
  requireLogin(publicationId: string): void;
  notify(text: string): void;
}

/** As many as the server sends at once. */
export const publicationsPerPage = 24;

/** Everybody's publications, those that the user saved, or the user's own. */
export type CatalogueTab = 'templates' | 'saved' | 'yours';

export type Catalogue = ReturnType<typeof createCatalogue>;

/** What others have published of one kind, for one account, and what the user does with it. */
export function createCatalogue({ kind, isSignedIn, requestAge, requireLogin, notify }: CatalogueSurroundings) {
  const origin = serverOrigin();
  const store: StoreApi<CatalogueState> = createStore(() => ({
    packages: [],
    offset: 0,
    hasMore: false,
    isLoading: false,
    hasFailed: false,
    busy: null,
    details: null,
  }));
  let isOpen = false;
  const isWanted = () => isOpen && serverOrigin() === origin;
  let tab: CatalogueTab = 'templates';
  let query = '';
  /** Stands for the load that may change the list. */
  let latestLoad: object = {};
  let pause: ReturnType<typeof setTimeout> | undefined;

  /** Loads the list after a moment, in which the user may go on typing. */
  function load(): void {
    const thisLoad = {};
    latestLoad = thisLoad;
    clearTimeout(pause);
    const isListed = isSignedIn || tab === 'templates';
    store.setState({ isLoading: isListed, hasFailed: false });
    if (!isListed) return;
    pause = setTimeout(async () => {
      const change = await listPackages(kind, views[tab], query, store.getState().offset).then(
        ({ packages, hasMore }) => ({ packages, hasMore }),
        () => ({ hasFailed: true }),
      );
      if (latestLoad === thisLoad && isWanted()) store.setState({ isLoading: false, ...change });
    }, typingPauseMs);
  }

  /** Does one thing with one publication, and tells what went wrong. */
  async function workOn({ id }: PackagePublication, work: 'install' | 'save' | 'remove', act: () => Promise<void>) {
    if (store.getState().busy) return;
    store.setState({ busy: { id, kind: work } });
    try {
      await act();
    } catch (failure) {
      if (isWanted()) notify(failureMessage(failure));
    }
    store.setState({ busy: null });
  }

  function openDetails(details: PackagePublication): void {
    store.setState({ details });
    countView(kind, details.id).catch(() => {}); // a number that lacks one is no loss
  }

  function closeDetails(): void {
    if (!store.getState().busy) store.setState({ details: null });
  }

  return {
    store,
    load,
    openDetails,
    closeDetails,

    start(): () => void {
      isOpen = true;
      return () => {
        isOpen = false;
        clearTimeout(pause);
      };
    },

    show(nextTab: CatalogueTab, nextQuery: string): void {
      [tab, query] = [nextTab, nextQuery.trim()];
      store.setState({ packages: [], offset: 0, hasMore: false, details: null });
      load();
    },

    turnPage(by: 1 | -1): void {
      store.setState(({ offset }) => ({ offset: Math.max(0, offset + by * publicationsPerPage) }));
      load();
    },

    /** Shows the plugin to which a link leads. */
    async openLinked(id: string): Promise<void> {
      try {
        const { publication } = (await getPublishedPlugin(id)).plugin;
        if (!isWanted()) return;
        if (publication?.kind !== 'extension') throw new Error('Публикация не найдена.');
        openDetails(publication);
      } catch (failure) {
        if (isWanted()) notify(failureMessage(failure));
      }
    },

    install: (publication: PackagePublication) =>
      workOn(publication, 'install', async () => {
        if (!(await installPublication[kind](publication, { requestAge, isWanted }))) return;
        notify('Добавлено в редактор');
        countInstall(kind, publication.id).catch(() => {}); // a number that lacks one is no loss
      }),

    async toggleSaved(publication: PackagePublication): Promise<void> {
      if (!isSignedIn) return requireLogin(publication.id);
      await workOn(publication, 'save', async () => {
        const answer = await togglePackageSaved(publication.id, !publication.saved);
        if (!isWanted()) return;
        const withAnswer = (shown: PackagePublication) =>
          shown.id === publication.id ? { ...shown, ...answer } : shown;
        store.setState(({ packages, details }) => ({
          packages: packages.map(withAnswer),
          details: details && withAnswer(details),
        }));
        if (tab === 'saved') load();
      });
    },

    remove: (publication: PackagePublication) =>
      workOn(publication, 'remove', async () => {
        await deletePackage(publication.id);
        if (!isWanted()) return;
        store.setState({ details: null });
        load();
      }),

    /** The user wants to see no more of this publication, or of its author. */
    reported(): void {
      store.setState({ details: null });
      load();
    },
  };
}

const views = { templates: 'all', saved: 'saved', yours: 'mine' } as const;

const typingPauseMs = 200;
