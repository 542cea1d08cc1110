import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { inTurn } from './inTurn';
import { listRecords } from './listProject';
import { conflictNotice } from './showConflict';
import { isTooLarge } from './uploadProject';

/** What one comparison with the cloud is for. */
export interface LibraryRefresh {
  context: AccountContext;
  userId: string;
  isCurrent(): boolean;
  /** Whether the cloud may have projects that this device lacks. */
  hasNews: boolean;
}

/** Takes over what is new in the cloud and sends what is new on this device; projects and designs side by side. */
export async function refreshLibrary(studio: Studio, refresh: LibraryRefresh): Promise<void> {
  const results = await Promise.allSettled([refreshProjects(studio, refresh), refreshDesigns(studio, refresh)]);
  for (const result of results) if (result.status === 'rejected') throw result.reason;
}

async function refreshProjects(studio: Studio, refresh: LibraryRefresh): Promise<void> {
  const { context, userId, isCurrent, hasNews } = refresh;
  const { device, server } = studio.services;
  const fetchList = (known: Record<string, number>, unsent: Record<string, string>) =>
    listAfterUploads(studio, server.listCloudProjects(userId, known, unsent));
  const records = hasNews
    ? await device.mergeRemoteProjects(context.scope, fetchList, isCurrent)
    : await device.listLocalProjects(context.scope);
  if (!records || !isCurrent()) return;
  studio.store.setState({ ...listRecords(records), isCloudListed: true });
  if (studio.state.conflictIds.size) studio.pages.notify(conflictNotice);
  const waiting = records.filter(({ dirty, conflict }) => dirty && !conflict).map(({ project }) => project.id);
  await inTurn(waiting, isCurrent, async (id) => {
    try {
      await studio.library.queueCloudUpload(id, context);
    } catch (failure) {
      // The user has been told, and all else is in step with the cloud.
      if (!isTooLarge(failure)) throw failure;
    }
  });
}

async function refreshDesigns(studio: Studio, { context, userId, isCurrent }: LibraryRefresh): Promise<void> {
  const library = await studio.rooms.load('designLibrary');
  const fetchList = () => listAfterUploads(studio, library.fetchDesignList(undefined, userId));
  const merged = await library.mergeDesignLibrary(context.scope, fetchList, isCurrent);
  if (!merged || !isCurrent()) return;
  const { scope, epoch } = context;
  studio.store.setState({ cloudDesigns: { scope, epoch, items: merged.designs } });
  // Larger designs stay on the device.
  const waiting = merged.local
    .filter(({ dirty, conflict, byteLength }) => dirty && !conflict && byteLength <= library.maxCloudDesignBytes)
    .map(({ id }) => id);
  await inTurn(waiting, isCurrent, (id) => studio.library.queueCloudUpload(id, context, true));
}

/**
 * The server's list, given out once all uploads are confirmed on this device.
 * Otherwise the list may hold a version that was just sent from here, which would pass for somebody else's.
 */
async function listAfterUploads<List>(studio: Studio, request: Promise<List>): Promise<List> {
  const list = await request;
  await studio.library.waitForUploads();
  return list;
}
