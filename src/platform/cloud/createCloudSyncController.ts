import { statusOf } from '../host/errorWithStatus';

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
  /** Compares the libraries with the server, and stops early once `isCurrent` no longer holds. */
  refresh(isCurrent: () => boolean): Promise<unknown>;
}

export interface CloudSyncController {
  /** Refreshes if the server has changed, or in any case with `force`. A running sync is joined; a forced one follows it. */
  sync(force?: boolean): Promise<void>;
  /** Drops what runs and what is known, so that the next sync refreshes. */
  invalidate(): void;
}

/** Decides when an account's libraries are compared with the server. */
export function createCloudSyncController(options: CloudSyncOptions): CloudSyncController {
  let hasRevisions = true;
  // Replaced as a whole by `invalidate`: a run that still holds the old record is no longer current.
  let known: Known = {};

  async function run(force: boolean): Promise<void> {
    const started = known;
    const isCurrent = () => started === known && options.current();
    if (!isCurrent()) return;
    if (!hasRevisions && !force && wasJustRefreshed(started)) return;
    const { revision, userId } = hasRevisions ? await probe(options.revision) : {};
    if (!isCurrent()) return;
    if (!revision || typeof revision !== 'string') hasRevisions = false;
    const user = userId ?? (await options.session());
    if (!isCurrent()) return;
    if (user !== options.userId) return options.accountChanged();
    if (hasRevisions && !force && revision === started.revision) return;
    await options.refresh(isCurrent);
    if (!isCurrent()) return;
    if (hasRevisions) started.revision = revision;
    else started.refreshedAt = Date.now();
  }

  async function runAgainAfter(running: Promise<void>): Promise<void> {
    const started = known;
    await running.catch(() => {});
    if (started === known) await sync(true);
  }

  function sync(force = false): Promise<void> {
    const started = known;
    if (started.running) return force ? runAgainAfter(started.running) : started.running;
    started.running = run(force).finally(() => {
      delete started.running;
    });
    return started.running;
  }

  return {
    sync,
    invalidate() {
      known = {};
    },
  };
}

/** What one stretch between two invalidations has learned. */
interface Known {
  running?: Promise<void>;
  /** The server's revision at the last refresh. */
  revision?: unknown;
  /** The time of the last refresh, on a server without revisions. */
  refreshedAt?: number;
}

/** A server without revisions is asked for everything, and so not often. */
function wasJustRefreshed({ refreshedAt }: Known): boolean {
  return refreshedAt !== undefined && Date.now() - refreshedAt < 90_000;
}

/** The server's revision and the user whom it sees; nothing from a server that doesn't know the question. */
async function probe(ask: () => Promise<unknown>): Promise<{ revision?: unknown; userId?: unknown }> {
  try {
    return (await ask()) ?? {};
  } catch (failure) {
    if (failure instanceof SyntaxError || [404, 405, 501].includes(statusOf(failure) ?? 0)) return {};
    throw failure;
  }
}
