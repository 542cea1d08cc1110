import type { ProjectSummary } from '#animation/document';
import { newestFirst, watchStoredChanges } from '#platform';
import { guestScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { listKeys, openProjectDatabase } from './projectDatabase';
import { readProjects } from './readProjects';

/** A record of this device without the project's content. */
export interface LocalProjectSummary
  extends ProjectSummary,
    Omit<LocalProjectRecord, 'key' | 'scope' | 'project' | 'earlierStates' | 'earlierVersions'> {
  /** Tells this state from the others that the project had. */
  state: string;
}

/** A project that this device has and can't read. */
export interface DamagedProject {
  id: string;
  /** It couldn't be read in an earlier page either, so the cloud's copy may take its place. */
  isLost: boolean;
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

/** The projects of a scope that were damaged when they were listed last. */
export const damagedProjects = (scope: string): readonly DamagedProject[] => damagedByScope.get(scope) ?? [];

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
  const keys = await listKeys(scope);
  const damaged: DamagedProject[] = [];
  await readProjects(
    openProjectDatabase,
    keys.filter((key) => !known.has(key)),
    (record, key) => record.scope === scope && known.set(key, summaryOf(record)),
    (key, isLost) => damaged.push({ id: key.slice(projectKey(scope, '').length), isLost }),
  );
  damagedByScope.set(scope, damaged);
  return keys.flatMap((key) => known.get(key) ?? []).sort(newestFirst);
}

const damagedByScope = new Map<string, readonly DamagedProject[]>();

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
