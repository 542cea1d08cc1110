import { createKnownRevision, type KnownRevision } from './createKnownRevision';
import { isUnknownRequest } from './isUnknownRequest';

export interface CloudSyncOptions {
  /** The account that the controller works for. */
  userId: string;
  /** Whether its work is still wanted. */
  current(): boolean;
  /** The server's answer about its revision, a text that changes with every change of the libraries. */
  revision(): Promise<unknown>;
  /** The id of the user whom the server sees now, for answers that don't tell it. */
  session(): Promise<string | undefined>;
  /** The server sees another user. */
  accountChanged(): void;
  /** Whether something waits on this device that nobody has sent since the last refresh. Asked with every sync. */
  hasLeftWork?(): boolean;
  /**
   * Compares the libraries with the server, and stops early once `isCurrent` no longer holds.
   * Without `hasNews` the server has nothing that this device lacks, and it only remains to send what waits here.
   */
  refresh(isCurrent: () => boolean, hasNews: boolean): Promise<unknown>;
  /** What earlier controllers of the account learned. */
  known?: KnownRevision;
}

export interface CloudSyncController {
  /** Refreshes if the server has changed, or in any case with `force`. A running sync is joined; a forced one follows it. */
  sync(force?: boolean): Promise<void>;
  /** Drops what runs, and has the next sync refresh. */
  invalidate(): void;
}

/** Decides when an account's libraries are compared with the server. */
export function createCloudSyncController(options: CloudSyncOptions): CloudSyncController {
  const { known = createKnownRevision() } = options;
  let hasRevisions = true;
  // Replaced as a whole by `invalidate`: a run that still holds the old record is no longer current.
  let stretch: Stretch = {};

  async function run(force: boolean): Promise<void> {
    const started = stretch;
    const isCurrent = () => started === stretch && options.current();
    if (!isCurrent()) return;
    if (!hasRevisions && !force && wasJustRefreshed(started)) return;
    const { revision, userId } = hasRevisions ? await probe(options.revision) : {};
    if (!isCurrent()) return;
    if (!revision || typeof revision !== 'string') hasRevisions = false;
    const user = userId ?? (await options.session());
    if (!isCurrent()) return;
    if (user !== options.userId) return options.accountChanged();
    const hasNews = force || !hasRevisions || !known.is(revision);
    const hasLeftWork = options.hasLeftWork?.() ?? false;
    if (!hasNews && !hasLeftWork && started.refreshedAt !== undefined) return;
    delete started.refreshedAt; // what fails is tried again
    await options.refresh(isCurrent, hasNews);
    if (!isCurrent()) return;
    started.refreshedAt = Date.now();
    if (hasRevisions && hasNews) known.set(revision);
  }

  async function runAgainAfter(running: Promise<void>): Promise<void> {
    const started = stretch;
    await running.catch(() => {}); // whoever waits for it hears of its failure
    if (started === stretch) await sync(true);
  }

  function sync(force = false): Promise<void> {
    const started = stretch;
    if (started.running) return force ? runAgainAfter(started.running) : started.running;
    started.running = run(force).finally(() => {
      delete started.running;
    });
    return started.running;
  }

  return {
    sync,
    invalidate() {
      stretch = {};
    },
  };
}

/** What happens between two invalidations. */
interface Stretch {
  running?: Promise<void>;
  /** The time of the last refresh. */
  refreshedAt?: number;
}

/** A server without revisions is asked for everything, and so not often. */
function wasJustRefreshed({ refreshedAt }: Stretch): boolean {
  return refreshedAt !== undefined && Date.now() - refreshedAt < 90_000;
}

/** The server's revision and the user whom it sees; nothing from a server that doesn't know the question. */
async function probe(ask: () => Promise<unknown>): Promise<{ revision?: unknown; userId?: unknown }> {
  try {
    return (await ask()) ?? {};
  } catch (failure) {
    if (isUnknownRequest(failure)) return {};
    throw failure;
  }
}
