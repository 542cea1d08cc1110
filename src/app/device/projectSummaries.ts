import type { ProjectSummary } from '#animation/document';
import { newestFirst, watchStoredChanges } from '#platform';
import { guestScope, type LocalProjectRecord } from './LocalProjectRecord';
import { inProjectStore, keysOf, readingFailures } from './projectDatabase';

/** A record of this device without the project's content. */
export interface LocalProjectSummary
  extends ProjectSummary,
    Omit<LocalProjectRecord, 'key' | 'scope' | 'project' | 'earlierStates' | 'earlierVersions'> {
  /** Tells this state from the others that the project had. */
  state: string;
}

/**
 * What this device keeps for a scope, newest first. A project's content is in memory only while its record is read,
 * which is done again only for those that changed since the last list.
 */
export function listProjectSummaries(scope = guestScope): Promise<LocalProjectSummary[]> {
  const listing = lastListing.then(() => readSummaries(scope));
  lastListing = listing.catch(() => {}); // whoever waits for it hears of its failure
  return listing;
}

export function summaryOf({
  project,
  state,
  dirty,
  ...record
}: Omit<LocalProjectRecord, 'key' | 'scope'>): LocalProjectSummary {
  const { id, title, updatedAt, duration, layers } = project;
  const { baseVersion, baseChecksum, conflict = false, isGone = false, wasShared = false } = record;
  return {
    id,
    title,
    updatedAt,
    duration,
    // Records on a device may be older than all checks.
    layerCount: layers?.length ?? 0,
    state: state ?? updatedAt,
    dirty: dirty !== false,
    ...(baseVersion !== undefined && { baseVersion, baseChecksum }),
    conflict,
    ...(isGone && { isGone }),
    wasShared,
  };
}

/** Has the next list read a record again that this window has just written and will announce. */
export function forgetSummary(key: string): void {
  forget(key);
  if (isFollowing) ownChanges.push(key);
}

function forget(key: string): void {
  for (const summaries of summariesByScope.values()) summaries.delete(key);
}

/** The keys of changes that are announced, but not yet heard of. */
const ownChanges: string[] = [];

async function readSummaries(scope: string): Promise<LocalProjectSummary[]> {
  followOthers();
  const known = summariesByScope.get(scope) ?? new Map<string, LocalProjectSummary>();
  summariesByScope.set(scope, known);
  return inProjectStore('readonly', readingFailures, async (store) => {
    const listed: LocalProjectSummary[] = [];
    for (const key of await store.getAllKeys(keysOf(scope))) {
      // One by one: unpacking all projects at once would hold up the page.
      const record = known.has(key) ? undefined : await store.get(key);
      if (record?.scope === scope) known.set(key, summaryOf(record));
      const summary = known.get(key);
      if (summary) listed.push(summary);
    }
    return listed.sort(newestFirst);
  });
}

const summariesByScope = new Map<string, Map<string, LocalProjectSummary>>();

let lastListing: Promise<unknown> = Promise.resolve();

let isFollowing = false;

function followOthers(): void {
  if (isFollowing) return;
  isFollowing = true;
  watchStoredChanges(({ key }) => {
    const own = ownChanges.indexOf(key);
    if (own < 0) forget(key);
    else ownChanges.splice(own, 1);
  });
  // A page that was put aside may have heard nothing.
  globalThis.addEventListener?.('pageshow', ({ persisted }) => persisted && summariesByScope.clear());
}
