import {
  type AccountUser,
  askThrough,
  createCloudSyncController,
  createKnownRevision,
  isCloudFull,
  isTooLarge,
  type KnownRevision,
} from '#platform';
import type { AccountContext } from '../AccountContext';
import { repeat } from '../repeat';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { watchState } from '../watchState';
import { type CloudDownloads, createCloudDownloads } from './createCloudDownloads';
import { cloudUnreachable } from './Deletion';
import { isRefused } from './isRefused';
import { isSessionKnown } from './isSessionKnown';
import { refreshLibrary } from './refreshLibrary';
import type { UploadQueue } from './UploadQueue';
import { watchLeftWork } from './watchLeftWork';

const syncIntervalMs = 25_000;

interface KnownCloud {
  /** The account's, for which all this holds. */
  epoch: number;
  revision: KnownRevision;
  downloads: CloudDownloads;
}

/** Compares the libraries with the cloud, which happens only while nothing is open that a comparison could disturb. */
export function createCloudSync(studio: Studio, queue: UploadQueue) {
  const { server, surroundings } = studio.services;
  let controller: ReturnType<typeof createCloudSyncController> | null = null;
  let known: KnownCloud | undefined;
  const leftWork = watchLeftWork(studio.services.device);
  /** Gets what the last comparison found missing here. */
  let download = async () => {};

  /** What this device has of the account's cloud, and what is to come. It outlives the controllers: every project that is opened ends one. */
  function knownCloud(context: AccountContext): KnownCloud {
    const { epoch } = context;
    if (known?.epoch !== epoch)
      known = { epoch, revision: createKnownRevision(), downloads: createCloudDownloads(studio, context) };
    return known;
  }

  function openController({ account: context, refreshGeneration }: StudioState, userId: string): () => void {
    const isLive = () =>
      controller === opened &&
      studio.account.isAccountCurrent(context) &&
      studio.state.refreshGeneration === refreshGeneration &&
      !studio.state.openWork &&
      queue.deleting.size === 0;
    const { revision: knownRevision, downloads } = knownCloud(context);
    const opened = createCloudSyncController({
      userId,
      current: isLive,
      known: knownRevision,
      async revision() {
        // Else the answer tells of an upload from here that this device doesn't know to be confirmed.
        await studio.library.waitForUploads();
        return askThrough(server.fetchApi)('GET /api/sync', { cache: 'no-store' });
      },
      session: async () => (await server.loadSessionUser())?.id,
      hasLeftWork: leftWork.isThere,
      accountChanged: () => void studio.account.refreshAccount().catch(() => {}),
      refresh: (isCurrent, hasNews) => refreshLibrary(studio, { context, userId, isCurrent, hasNews, downloads }),
    });
    controller = opened;
    download = () => downloads.goOn(userId, isLive);
    const answerFailure = (failure: unknown) => {
      if (!isLive()) return;
      // Nobody is signed in there any more.
      if (isRefused(failure)) return void studio.account.checkAccountActivity();
      // The cloud is there, and only something of this device can't go up.
      if (isTooLarge(failure) || isCloudFull(failure)) return studio.pages.notifyFailure(failure);
      studio.store.setState({ isCloudSilent: true });
      studio.pages.notify(cloudUnreachable);
    };
    if (canReachNetwork()) opened.sync().then(download).catch(answerFailure);
    return () => {
      opened.invalidate();
      controller = null;
    };
  }

  async function syncRegularly(): Promise<void> {
    if (!canReachNetwork()) return;
    try {
      if (studio.state.isCloudReachable) return await studio.library.sync();
    } catch (failure) {
      // Other failures pass by themselves, and what was not uploaded stays marked.
      if (!isRefused(failure)) return;
    }
    await studio.account.checkAccountActivity();
  }

  function canReachNetwork(): boolean {
    return surroundings.isVisible() && !surroundings.isOffline();
  }

  return {
    /** Compares this device with the cloud at once and every 25 seconds, whenever nothing is open or the cloud has yet to be reached; the result ends that. */
    keepInSync(): () => void {
      const endController = watchState(
        studio,
        (state) => [syncableUser(state)?.id, state.account.epoch, state.account.origin, state.refreshGeneration],
        (state) => {
          const user = syncableUser(state);
          return user && openController(state, user.id);
        },
      );
      const endTimer = watchState(
        studio,
        (state) => [waitsForSync(state)],
        (state) => (waitsForSync(state) ? repeat(studio.services.clock, syncIntervalMs, syncRegularly) : undefined),
      );
      const endWatching = leftWork.start();
      return () => {
        endWatching();
        endTimer();
        endController();
      };
    },
    /** Compares this device with the cloud where something changed; does nothing while projects can't be synced. */
    async sync(): Promise<void> {
      await controller?.sync();
      await download();
    },
    /** Compares all. Fails while the account's projects can't be synced. */
    async forceSync(context: AccountContext): Promise<void> {
      if (!controller || !studio.account.isAccountCurrent(context)) throw new Error(cloudUnreachable);
      await controller.sync(true);
      download().catch(() => {}); // it goes on with the next comparison
    },
    /** Compares all as soon as that can be. This device may have what the cloud lacks, though neither has changed since. */
    async compareAnew(context: AccountContext): Promise<void> {
      knownCloud(context).revision.set(undefined);
      studio.library.invalidateSync();
      await studio.library.sync();
    },
    /** The version of a project that the cloud had and this device lacked when they were last compared; 0 when there was none. */
    lackedVersion: (id: string, context: AccountContext): number => knownCloud(context).downloads.lackedVersion(id),
    /** The version of a project that the cloud has and this device has no room for. */
    findWithoutRoom: (id: string, context: AccountContext) => knownCloud(context).downloads.withoutRoom(id),
    /** What had no room on this device is tried again with the next comparison. */
    noteFreedRoom: (context: AccountContext): void => knownCloud(context).downloads.tryAll(),
    /** Drops a running comparison; the next one starts from the beginning. */
    invalidateSync(): void {
      controller?.invalidate();
    },
    /** Takes in what the server says to an upload, so that this device needn't ask what it changed itself. */
    noteOwnChange(context: AccountContext, change: unknown): void {
      if (studio.account.isAccountCurrent(context)) knownCloud(context).revision.changedHere(Object(change));
    },
  };
}

/** The user whose library can be compared with the cloud now. */
function syncableUser(state: StudioState): AccountUser | undefined {
  const canSync = isQuiet(state) && state.isCloudReachable && isSessionKnown(state);
  return (canSync && state.account.user) || undefined;
}

function waitsForSync(state: StudioState): boolean {
  // A page that began without the server has no session yet, and what is open can't be sent until it has.
  if (state.account.user && !state.isCloudReachable) return true;
  return isQuiet(state) && (state.page === 'home' || state.page === 'design');
}

/** Somebody is signed in, and nothing is open whose project a comparison could change. */
function isQuiet({ account, openWork, page, activeDesignId, overlays }: StudioState): boolean {
  const isDesignOpen = page === 'design' && activeDesignId !== null;
  return Boolean(account.user) && !openWork && !isDesignOpen && !overlays.templatePublish && !overlays.deleteTarget;
}
