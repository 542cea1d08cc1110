import { createStore, type StoreApi } from 'zustand/vanilla';
import { textMatches } from '#basics';
import { acceptCommunityTerms, countInstall, countView, createPublicationList, type PublicationTab } from '#cloud';
import {
  failureMessage,
  isAbort,
  isDesignFile,
  isFigFile,
  listen,
  loadServerConfig,
  saveBlob,
  serverOrigin,
  withTexts,
} from '#platform';
import { maxCloudDesignBytes } from '../../designs/checkDesign';
import {
  type AttachedDesign,
  attachFigFile,
  type CommunityUiKit,
  deleteCommunityUiKit,
  downloadUiKitDesign,
  fetchCommunityUiKit,
  listCommunityUiKits,
  publicationBody,
  publishUiKit,
  saveCommunityUiKit,
} from '../kitRequests';
import { kitTooLarge, parseUiKit } from '../parseUiKit';
import type { UiKit, UiKitSummary } from '../UiKit';
import { deleteLocalUiKit, listLocalUiKits, readLocalUiKit, saveUiKit, setUiKitBookmark } from '../uiKitLibrary';
import { uiKitLimits } from '../uiKitLimits';

export interface KitShelfState {
  /** The kits on this device that are shown. */
  local: readonly UiKitSummary[];
  /** The ids of all that this device has. */
  keptIds: ReadonlySet<string>;
  /** One thing is done at a time. */
  isBusy: boolean;
  /** The kit whose components are chosen; `publicationId` when it came from the community. */
  picked: { kit: UiKit; publicationId?: string } | null;
  publishing: { kit: UiKit; design: AttachedDesign | null; isReviewed: boolean } | null;
  /** What is to be deleted, once the user has agreed. */
  leaving: { id: string; name: string; isPublished: boolean } | null;
}

export interface KitShelfSurroundings {
  isSignedIn: boolean;
  notify(text: string): void;
  onInsert(kit: UiKit, componentIds: string[], signal: AbortSignal): Promise<void>;
  /** Opens a kit's .fig file as a design, where designs can be opened. */
  onOpenDesign?: ((bytes: Uint8Array, fileName: string, signal: AbortSignal) => Promise<void>) | undefined;
  /** Opens the user's own .fig file as a design, and shows failures; it comes with `onOpenDesign`. */
  onOpenFile?: ((file: File) => Promise<void>) | undefined;
}

export type KitShelf = ReturnType<typeof createKitShelf>;

/** The id under which the device keeps a published kit. */
export const keptIdOf = (publicationId: string) => `community-${publicationId}`;

/** The UI kits on the device and in the community, for one account, and what the user does with them. */
export function createKitShelf({ isSignedIn, notify, onInsert, onOpenDesign, onOpenFile }: KitShelfSurroundings) {
  const store: StoreApi<KitShelfState> = createStore(() => ({
    local: [],
    keptIds: new Set(),
    isBusy: false,
    picked: null,
    publishing: null,
    leaving: null,
  }));
  const origin = serverOrigin();
  let life = new AbortController();
  const isWanted = () => !life.signal.aborted && serverOrigin() === origin;
  const community = createPublicationList({
    isSignedIn,
    isWanted,
    async fetchPage(view, query, offset) {
      const { kits, hasMore } = await listCommunityUiKits(view, query, offset);
      return { publications: kits, hasMore };
    },
  });

  async function listLocal(): Promise<void> {
    try {
      const kits = await listLocalUiKits();
      const { tab, query } = community.store.getState();
      const isShown = ({ bookmarked, metadata: { name, description, author } }: UiKitSummary) =>
        (tab !== 'saved' || bookmarked) && textMatches(`${name} ${description} ${author}`, query);
      const keptIds = new Set(kits.map(({ metadata }) => metadata.id));
      if (!life.signal.aborted) store.setState({ local: kits.filter(isShown), keptIds });
    } catch (failure) {
      notify(failureMessage(failure));
    }
  }

  /** Does one thing at a time, and tells what went wrong. What comes of it once the user has left counts for nothing. */
  async function act(work: () => Promise<void>): Promise<void> {
    if (store.getState().isBusy || life.signal.aborted) return;
    store.setState({ isBusy: true });
    try {
      await work();
    } catch (failure) {
      if (!life.signal.aborted && !isAbort(failure)) notify(failureMessage(failure));
    }
    store.setState({ isBusy: false });
  }

  async function readLocal(id: string): Promise<UiKit> {
    const kit = await readLocalUiKit(id);
    if (!kit) throw new Error('Набор больше не находится на устройстве. Импортируйте его ещё раз.');
    return kit;
  }

  /** A published kit, checked as any file from outside. */
  async function fetchKit(id: string): Promise<UiKit> {
    const kit = parseUiKit(JSON.stringify(await fetchCommunityUiKit(id)));
    if (!isWanted()) throw new DOMException('The user has left.', 'AbortError');
    return kit;
  }

  return {
    store,
    community,

    start(): () => void {
      life = new AbortController();
      const endListening = listen(window, { 'frestovane-vector-kits-changed': () => void listLocal() });
      return () => {
        life.abort();
        endListening();
      };
    },

    show(tab: PublicationTab, query: string): void {
      community.show(tab, query);
      listLocal();
    },

    importFile: (file: File) =>
      act(async () => {
        if (onOpenFile && (await isDesignFile(file))) return onOpenFile(file);
        if (file.size > uiKitLimits.bytes) throw kitTooLarge();
        const { metadata } = await saveUiKit(await file.text());
        store.setState({ picked: { kit: await readLocal(metadata.id) } });
        notify('UI Kit добавлен на устройство. Выберите нужные компоненты.');
      }),

    openLocal: (id: string) => act(async () => store.setState({ picked: { kit: await readLocal(id) } })),

    toggleBookmark: ({ metadata, bookmarked }: UiKitSummary) => act(() => setUiKitBookmark(metadata.id, !bookmarked)),

    /** Saves the kit's file. */
    download: (id: string) =>
      act(async () => {
        const file = new Blob([JSON.stringify(await readLocal(id))], { type: 'application/json' });
        await saveBlob(file, `${id}.vuxkit.json`);
      }),

    /** Opens the design that comes with a published kit. */
    openDesign: ({ id, design }: CommunityUiKit) =>
      act(async () => {
        if (!design || !onOpenDesign) return;
        const bytes = await downloadUiKitDesign(id, design, life.signal);
        if (!isWanted()) return;
        await onOpenDesign(bytes, design.filename, life.signal);
        if (serverOrigin() === origin) for (const count of [countView, countInstall]) count('kit', id).catch(() => {});
      }),

    openPublished: ({ id }: CommunityUiKit) =>
      act(async () => {
        store.setState({ picked: { kit: await fetchKit(id), publicationId: id } });
        countView('kit', id).catch(() => {});
      }),

    async toggleSaved({ id, saved }: CommunityUiKit): Promise<void> {
      if (!isSignedIn) return notify('Для сохранения войдите в аккаунт.');
      await act(async () => {
        await saveCommunityUiKit(id, !saved);
        community.load();
      });
    },

    /** Keeps a published kit on the device, where it works without the server. */
    keepOffline: ({ id }: CommunityUiKit) =>
      act(async () => {
        const kit = await fetchKit(id);
        await saveUiKit(JSON.stringify({ ...kit, metadata: { ...kit.metadata, id: keptIdOf(id) } }));
        countInstall('kit', id).catch(() => {});
        notify('Набор скачан на устройство и доступен офлайн.');
      }),

    closePicker(): void {
      if (!store.getState().isBusy) store.setState({ picked: null });
    },

    insert: (componentIds: string[]) =>
      act(async () => {
        const { picked } = store.getState();
        if (!picked) return;
        await onInsert(picked.kit, componentIds, life.signal);
        if (picked.publicationId && serverOrigin() === origin)
          countInstall('kit', picked.publicationId).catch(() => {});
        store.setState({ picked: null });
      }),

    async startPublishing(id: string): Promise<void> {
      if (!isSignedIn) return notify('Для публикации войдите в аккаунт в настройках.');
      await act(async () => {
        const [kit, { reviewsPublications }] = await Promise.all([readLocal(id), loadServerConfig()]);
        store.setState({ publishing: { kit, design: null, isReviewed: reviewsPublications === true } });
      });
    },

    stopPublishing(): void {
      if (!store.getState().isBusy) store.setState({ publishing: null });
    },

    /** Puts a .fig file beside the kit that is being published, in place of the last one; none takes it away. */
    attachDesign: (file?: File) =>
      act(async () => {
        const attach = (design: AttachedDesign | null) =>
          store.setState(({ publishing }) => ({ publishing: publishing && { ...publishing, design } }));
        attach(null);
        if (!file) return;
        if (!isFigFile(file) || !file.size || file.size > maxCloudDesignBytes) throw attachFigFile();
        const design = { filename: file.name, bytes: new Uint8Array(await file.arrayBuffer()) };
        const { publishing } = store.getState();
        // Both go out together.
        if (publishing) publicationBody(publishing.kit, design);
        const { validateDesignBytes } = await withTexts(import('#design/formats'));
        await validateDesignBytes(design.bytes, life.signal);
        attach(design);
      }),

    publish: () =>
      act(async () => {
        const { publishing } = store.getState();
        if (!publishing) return;
        await acceptCommunityTerms();
        const isWaiting = await publishUiKit(publishing.kit, publishing.design ?? undefined);
        store.setState({ publishing: null });
        community.load();
        notify(
          isWaiting
            ? 'UI Kit отправлен на проверку. После одобрения он появится в комьюнити.'
            : 'UI Kit опубликован в комьюнити.',
        );
      }),

    askToDelete(leaving: KitShelfState['leaving']): void {
      if (!store.getState().isBusy) store.setState({ leaving });
    },

    remove: () =>
      act(async () => {
        const { leaving } = store.getState();
        if (!leaving) return;
        await (leaving.isPublished ? deleteCommunityUiKit : deleteLocalUiKit)(leaving.id);
        store.setState({ leaving: null });
        if (leaving.isPublished) community.load();
      }),
  };
}
