/*
 * Holds the state of one account's design list and runs the actions on it: create, import, open,
 * copy, download, sync, delete. Most of them go through `act`, which lets one run at a time and
 * turns failures into the store's `error`; `sync` has a flag of its own but respects the same
 * lock. Opening and saving are left to two helpers that share the store and read the app's latest
 * callbacks through functions. `start` must run before work counts as current, and its cleanup
 * ends that: after a wait, steps check `isCurrent` before they touch the store or the app.
 */
import { createStore, type StoreApi } from 'zustand/vanilla';
import type { AnimationProject } from '#animation/document';
import {
  conflictText,
  failureMessage,
  fileBaseName,
  isAbort,
  saveBlob,
  translate,
  watchStoredChanges,
  withTexts,
} from '#platform';
import { maxCloudDesignBytes } from '../designs/checkDesign';
import type { DesignDocument } from '../designs/DesignDocument';
import { getDesignPicture, saveWithPicture } from '../designs/designPictures';
import { getOriginalDesign, listDesigns, saveDesign } from '../designs/designStore';
import { giveUpDesign } from '../designs/giveUpDesign';
import { keepDesignFiles } from '../designs/keepDesignFiles';
import { copyOfDesign, newDesign } from '../designs/newDesign';
import type { FlushDesign } from '../shell/DesignShellState';
import { shownTheme } from '../shell/shownTheme';
import { createOpenDesign } from './createOpenDesign';
import { createOpening, warmUp } from './createOpening';
import type { DesignLibraryState, DesignSurroundings } from './DesignLibraryState';
import { knownDesigns } from './knownDesigns';
import { type DesignEntry, listDesignEntries } from './listDesignEntries';

export type DesignLibrary = ReturnType<typeof createDesignLibrary>;

/** The designs of one account: their list, and the one that is open. */
export function createDesignLibrary(given: DesignSurroundings) {
  // What an earlier reading found for this scope shows at once. Without it the list is empty and
  // `isListed` false, so that the screen doesn't claim there are no designs.
  const known = knownDesigns.get(given.scope);
  const store: StoreApi<DesignLibraryState> = createStore(() => ({
    entries: known ? listDesignEntries(given.scope, known, given.cloud) : [],
    isListed: known !== undefined,
    open: null,
    openings: 0,
    Editor: null,
    coming: null,
    closedId: null,
    isBusy: false,
    isSyncing: false,
    isImporting: false,
    error: '',
    leaving: null,
  }));
  // Replaced by `follow`. Code that runs later must read this, not `given`, or it would call
  // outdated callbacks.
  let app = given;
  let life = new AbortController();
  // False once the screen is gone or the app says so. Work that is still waiting then ends without
  // showing anything.
  const isCurrent = () => !life.signal.aborted && app.isCurrent();
  const isServed = () => app.userId !== undefined && app.online;
  /** Stands for the reading of the list that counts; older ones come too late. */
  let latestList: object = {};
  let flush: FlushDesign | null = null;
  const library = {
    store,
    app: () => app,
    isCurrent,
    // Looks up the routine at the time of the call, as the editor registers it later than this is
    // made. Without an editor it does nothing.
    flush: async (...wish: Parameters<FlushDesign>) => flush?.(...wish),
  };
  const openDesign = createOpenDesign(library);
  const opening = createOpening({ ...library, refresh, fail });

  async function refresh(): Promise<void> {
    // A fresh object marks each reading. If A starts, then B, and B ends first, A finds B's mark
    // in `latestList` and drops its older result.
    const thisList = {};
    latestList = thisList;
    const local = await listDesigns(app.scope);
    if (latestList !== thisList || !isCurrent()) return;
    // Has to come before the store changes: the screen reads conflicts from here while it renders.
    knownDesigns.set(app.scope, local);
    store.setState({ entries: listDesignEntries(app.scope, local, app.cloud), isListed: true });
  }

  /** Keeps a copy of a design. Where its versions had gone apart, that has this device's edits from then on, and the design itself is the server's. */
  async function keepCopy(id: string): Promise<DesignDocument> {
    const original = await opening.load(id);
    const copy = copyOfDesign(original);
    const picture = await getDesignPicture(id, app.scope);
    // The copy is stored before the original is given up, so a failed save can't cost this
    // device's edits.
    await saveWithPicture(copy.id, app.scope, picture, () => saveDesign(copy, app.scope));
    if (hasConflict(id)) {
      await giveUpDesign(original, app.scope, copy.id);
      // Without the server the next comparison does it.
      app.getNewest(id, undefined).catch(() => {});
    }
    if (isCurrent()) app.onPersist(copy.id);
    return copy;
  }

  // Goes by the entries of the last refresh, not by a new look at the device.
  function hasConflict(id: string): boolean {
    return store.getState().entries.some((design) => design.id === id && design.conflict);
  }

  // The error is stored untranslated; the screen translates it. The list with its error line is
  // hidden while a design is open, so then the app is told as well.
  function fail(failure: unknown): void {
    if (!isCurrent() || isAbort(failure)) return;
    const error = failureMessage(failure);
    store.setState({ error });
    if (store.getState().open) app.notify(translate(error));
  }

  async function act(work: () => Promise<void>): Promise<void> {
    const { isBusy, isSyncing } = store.getState();
    // A call that comes too early is dropped, not queued. Nothing is awaited between this check
    // and setting `isBusy`, so two quick clicks can't both get through.
    if (isBusy || isSyncing || !isCurrent()) return;
    store.setState({ isBusy: true, error: '' });
    await work().catch(fail);
    // Runs after failures too, as `fail` has taken them. Otherwise the placeholder and the
    // disabled buttons would stay.
    store.setState({ isBusy: false, isImporting: false, coming: null });
  }

  /** Makes designs of .fig files. A single one opens. */
  function importFiles(...files: File[]): Promise<void> {
    return act(async () => {
      store.setState({ isImporting: true });
      const { designs, failures } = await keepDesignFiles(files, app.scope, life.signal);
      if (!isCurrent()) return;
      if (designs.length === 1) {
        store.setState({ coming: designs[0].title });
        await opening.showNew(designs[0]);
      } else {
        for (const { id } of designs) app.onPersist(id);
        await refresh();
        // The editor can import as well, and there the longer list isn't in sight.
        if (store.getState().open && designs.length) app.notify(translate('Файлы .fig добавлены в список дизайнов.'));
      }
      // Thrown last, so what worked is kept: of three files with one broken, two are listed and
      // the third one's failure becomes the error.
      if (failures) throw new Error(failures);
    });
  }

  async function saveFile({ title, bytes }: DesignDocument, ending: string): Promise<void> {
    const file = new Blob([bytes.slice()], { type: 'application/octet-stream' });
    await saveBlob(file, `${fileBaseName(title, '-')}${ending}`);
  }

  return {
    store,

    start(): () => void {
      // An aborted controller can't be used again, and an effect may start anew after its cleanup.
      life = new AbortController();
      const endWatch = watchStoredChanges((change) => {
        // With a design open only that one is followed; otherwise the list is read again.
        const following = store.getState().open ? openDesign.followDevice(change) : refresh();
        following.catch(fail);
      });
      const warming = setTimeout(() => warmUp().catch(() => {}), 500); // what isn’t loaded beforehand is loaded later
      return () => {
        clearTimeout(warming);
        endWatch();
        life.abort();
        opening.cancel();
        app.registerFlush(null);
      };
    },

    /** Takes what the app says now. */
    follow(next: DesignSurroundings): void {
      // Compared by identity: a new array means a new reading even with equal contents. `app` is
      // replaced first because `refresh` takes `cloud` from it.
      const isOtherList = next.cloud !== app.cloud;
      app = next;
      if (isOtherList) refresh().catch(fail);
    },

    refresh: () => refresh().catch(fail),

    /** Whose designs the server can show now. */
    servedUser: () => (isServed() ? app.userId : undefined),

    openActive: opening.openActive,

    create: () =>
      act(async () => {
        const coming = translate('Новый дизайн');
        store.setState({ coming });
        const { createDesignBytes } = await withTexts(import('#design/formats'));
        const made = newDesign(coming, await createDesignBytes(shownTheme()));
        // Stored before it is shown, so it is on the device even if the user leaves the
        // placeholder.
        await saveDesign(made, app.scope);
        await opening.showNew(made);
      }),

    /** The new design that is on its way will be in the list. */
    leaveComing: () => store.setState({ coming: null }),

    importFiles,

    async sync(): Promise<void> {
      const { isBusy, isSyncing } = store.getState();
      if (isBusy || isSyncing || !isServed() || !isCurrent()) return;
      store.setState({ isSyncing: true, error: '' });
      try {
        await app.onSync();
        // The device is read again after the sync: what is still dirty or in conflict didn't get
        // through.
        const waiting = (await listDesigns(app.scope)).filter(({ dirty, conflict }) => dirty || conflict);
        if (!isCurrent()) return;
        const inConflict = waiting.find(({ conflict }) => conflict);
        // The most pressing reason wins: a conflict, then a file over the size limit, then plain
        // waiting. With one oversized design and two that merely wait, the size is named.
        const error = inConflict
          ? conflictText(inConflict.isGone)
          : waiting.some(({ byteLength }) => byteLength > maxCloudDesignBytes)
            ? 'Дизайн сохранён на устройстве. Для облака нужен файл до 6 МиБ.'
            : waiting.length
              ? 'На устройстве · ожидает синхронизации'
              : '';
        store.setState({ error });
        if (!error) app.notify(translate('Дизайны синхронизированы'));
      } catch (failure) {
        fail(failure);
      } finally {
        store.setState({ isSyncing: false });
        // Also runs after a failure, since part of the sync may have worked. It leaves `error`
        // alone unless the reading itself fails.
        await refresh().catch(fail);
      }
    },

    openEntry({ id }: DesignEntry): void {
      const { isBusy, isSyncing } = store.getState();
      if (!isBusy && !isSyncing) app.onActiveId(id);
    },

    /** A design of its own; with it users keep both sides of a conflict. */
    duplicate: ({ id }: DesignEntry) =>
      act(async () => {
        await keepCopy(id);
        if (isCurrent()) await refresh();
      }),

    download: ({ id }: DesignEntry) =>
      act(async () => {
        const design = await opening.load(id);
        const { withPlainPictures } = await withTexts(import('#design/formats'));
        await saveFile({ ...design, bytes: withPlainPictures(design.bytes) }, '.fig');
      }),

    /** Saves the file from which the design was imported. */
    downloadOriginal: ({ id }: DesignEntry) =>
      act(async () => {
        const original = await getOriginalDesign(id, app.scope);
        if (original) await saveFile(original, '.original.fig');
      }),

    askToDelete(leaving: DesignEntry | null): void {
      const { isBusy, isSyncing } = store.getState();
      // What went wrong with another one, or the last time, isn't said again.
      if (!isBusy && !isSyncing) store.setState({ leaving, error: '' });
    },

    remove: () =>
      act(async () => {
        const { leaving } = store.getState();
        if (!leaving) return;
        // Either version tells that the server has had it. With only `baseVersion` set and no
        // connection, the deletion is refused.
        const isInCloud = leaving.remoteVersion !== undefined || leaving.baseVersion !== undefined;
        if (!leaving.conflict && isInCloud && !isServed())
          throw new Error('Для удаления облачного дизайна подключитесь к серверу.');
        await app.onDelete(leaving);
        // Reached only when the deletion worked. After a failure `leaving` stays, and the dialog
        // shows the error.
        store.setState({ leaving: null });
        await refresh();
      }),

    /** What the editor of the open design is given. */
    editor: {
      scope: given.scope,
      isCurrent,
      // Wrapped so that each call finds the latest `app`; this object itself is made once.
      notify: (text: string) => app.notify(text),
      onAnimate: (project: AnimationProject) => app.onAnimate(project),
      onOpenFiles: importFiles,
      onPicture: openDesign.keepPicture,
      onRenew: openDesign.renew,
      onPageEnd: openDesign.putAside,
      onSave: openDesign.save,
      async onCopy(): Promise<string> {
        const { open } = store.getState();
        if (!open) return '';
        const copy = await keepCopy(open.id);
        if (!isCurrent()) return copy.title;
        // `openings` stays the same, so the editor isn't replaced and goes on with the copy.
        store.setState({ open: copy });
        app.onActiveId(copy.id);
        app.notify(translate('Ваши правки открыты здесь как копия.'));
        await refresh();
        return copy.title;
      },
      onClose: () =>
        act(async () => {
          // If this save fails, `act` reports it and the steps below are skipped: the editor stays
          // open with its edits.
          await flush?.();
          if (!isCurrent()) return;
          app.registerFlush(null);
          opening.showList().catch(fail);
          app.onActiveId(null);
        }),
      registerFlush(next: FlushDesign | null): void {
        // Kept here for closing and following, and given to the app for its page switches.
        flush = next;
        app.registerFlush(next);
      },
    },
  };
}
