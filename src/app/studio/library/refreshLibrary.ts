import { isCloudFull, isDeviceFull, isTooLarge, withRoomOfOthers } from '#platform';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { cloudShelf } from './cloudShelf';
import { compareDesigns } from './compareDesigns';
import type { CloudDownloads } from './createCloudDownloads';
import { listDamage } from './damagedProjects';
import { inTurn } from './inTurn';
import { listSummaries } from './listProject';
import { conflictNotice, goneNotice } from './showConflict';

/** What one comparison with the cloud is for. */
export interface LibraryRefresh {
  context: AccountContext;
  userId: string;
  isCurrent(): boolean;
  /** Whether the cloud may have projects that this device lacks. */
  hasNews: boolean;
  /** Gets what this device lacks, once all that waits here was sent. */
  downloads: CloudDownloads;
}

/** Takes over what is new in the cloud and sends what is new on this device; projects and designs side by side. */
export async function refreshLibrary(studio: Studio, refresh: LibraryRefresh): Promise<void> {
  const results = await Promise.allSettled([refreshProjects(studio, refresh), refreshDesigns(studio, refresh)]);
  for (const result of results)
    if (result.status === 'rejected') {
      // What can't be sent keeps nothing from coming.
      refresh.downloads.goOn(refresh.userId, refresh.isCurrent).catch(() => {}); // it goes on with the next comparison
      throw result.reason;
    }
}

async function refreshProjects(studio: Studio, refresh: LibraryRefresh): Promise<void> {
  const { context, isCurrent, hasNews, downloads } = refresh;
  const sharing = listSharedProjects(studio);
  if (hasNews) await compareWithCloud(studio, refresh);
  const sharedProjects = await sharing;
  const projects = isCurrent() && (await studio.services.device.listProjectSummaries(context.scope));
  if (!projects || !isCurrent()) return;
  studio.store.setState({
    ...listSummaries(projects),
    ...listDamage(studio, context.scope),
    ...downloads.progress(),
    sharedProjects,
    isCloudListed: true,
    isCloudSilent: false,
  });
  const inConflict = projects.filter(({ conflict }) => conflict);
  if (inConflict.length) studio.pages.notify(inConflict.every(({ isGone }) => isGone) ? goneNotice : conflictNotice);
  const waiting = projects.filter(({ dirty, conflict }) => dirty && !conflict).map(({ id }) => id);
  await inTurn(waiting, isCurrent, async (id) => {
    try {
      await studio.library.queueCloudUpload(id, context);
    } catch (failure) {
      // The user has been told, and all else is in step with the cloud.
      if (!isTooLarge(failure) && !isCloudFull(failure) && !isDeviceFull(failure)) throw failure;
    }
  });
}

async function listSharedProjects({ state, services }: Studio): Promise<StudioState['sharedProjects']> {
  try {
    return await services.server.listSharedProjects();
  } catch (failure) {
    console.warn('The home page shows the shared projects that it knew:', failure);
    return state.sharedProjects;
  }
}

async function compareWithCloud(
  studio: Studio,
  { context, userId, isCurrent, downloads }: LibraryRefresh,
): Promise<void> {
  const { device } = studio.services;
  const cloud = cloudShelf(studio.services, userId);
  const list: typeof cloud.list = async (...copies) => {
    const answer = await cloud.list(...copies);
    // It may hold a version that was just sent from here, which would pass for somebody else's.
    await studio.library.waitForUploads();
    return answer;
  };
  try {
    const compare = () => device.compareProjects(context.scope, { ...cloud, list }, isCurrent);
    const lacking = await withRoomOfOthers(context.scope, compare);
    if (lacking) downloads.plan(lacking);
  } catch (failure) {
    // What has room was kept.
    if (!isDeviceFull(failure)) throw failure;
    downloads.plan([], false);
  }
}

async function refreshDesigns(studio: Studio, { context, userId, isCurrent }: LibraryRefresh): Promise<void> {
  const { DamagedDesign, maxCloudDesignBytes } = await studio.rooms.load('designLibrary');
  const untilSent = studio.library.waitForUploads;
  const compared = await compareDesigns(studio, { context, userId, isCurrent, untilSent });
  if (!compared) return;
  // Larger designs stay on the device.
  const waiting = compared.local.filter(
    ({ dirty, conflict, byteLength }) => dirty && !conflict && byteLength <= maxCloudDesignBytes,
  );
  await inTurn(waiting, isCurrent, async ({ id }) => {
    try {
      await studio.library.queueCloudUpload(id, context, true);
    } catch (failure) {
      // Whoever opens it reads that, and the cloud is there.
      if (!(failure instanceof DamagedDesign)) throw failure;
    }
  });
  // What gave way to a copy while the cloud couldn't be reached. Newer versions of all others come when they are opened.
  const givenUp = compared.local.filter(({ dirty, baseVersion }) => !dirty && baseVersion === 0);
  await inTurn(givenUp, isCurrent, ({ id }) => studio.library.getNewest(id, context, undefined, true));
}
