import { createStore, type StoreApi } from 'zustand/vanilla';
import {
  countInstall,
  countView,
  createPublicationList,
  deletePackage,
  getPublishedPlugin,
  listPackages,
  type PackagePublication,
  type PublicationTab,
  togglePackageSaved,
} from '#cloud';
import type { RequestAge } from '#extensions/plugins';
import { failureMessage, serverOrigin } from '#platform';
import type { PackageKind } from '../PackageKind';
import { installPublication } from './installPublication';

export interface CatalogueState {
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

export type Catalogue = ReturnType<typeof createCatalogue>;

/** What others have published of one kind, for one account, and what the user does with it. */
export function createCatalogue({ kind, isSignedIn, requestAge, requireLogin, notify }: CatalogueSurroundings) {
  const origin = serverOrigin();
  const store: StoreApi<CatalogueState> = createStore(() => ({ busy: null, details: null }));
  let isOpen = false;
  const isWanted = () => isOpen && serverOrigin() === origin;
  const list = createPublicationList({
    isSignedIn,
    isWanted,
    async fetchPage(view, query, offset) {
      const { packages, hasMore } = await listPackages(kind, view, query, offset);
      return { publications: packages, hasMore };
    },
  });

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
    list,
    openDetails,
    closeDetails,

    start(): () => void {
      isOpen = true;
      return () => {
        isOpen = false;
      };
    },

    show(tab: PublicationTab, query: string): void {
      store.setState({ details: null });
      list.show(tab, query);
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
        store.setState(({ details }) => ({ details: details && withAnswer(details) }));
        list.store.setState(({ publications }) => ({ publications: publications.map(withAnswer) }));
        if (list.store.getState().tab === 'saved') list.load();
      });
    },

    remove: (publication: PackagePublication) =>
      workOn(publication, 'remove', async () => {
        await deletePackage(publication.id);
        if (!isWanted()) return;
        store.setState({ details: null });
        list.load();
      }),

    /** The user wants to see no more of this publication, or of its author. */
    reported(): void {
      store.setState({ details: null });
      list.load();
    },
  };
}
