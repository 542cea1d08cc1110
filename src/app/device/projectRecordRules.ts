import type { AnimationProject } from '#animation/document';
import { sameJson } from '#basics';
import type { ServerProject } from '#cloud';
import { type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { stateName } from './stateName';

/** The record after the user saved the project. A save that changes nothing leaves it as it is. */
export function localSaveRecord(
  project: AnimationProject,
  scope: string,
  stored: LocalProjectRecord | undefined,
): LocalProjectRecord {
  if (stored && sameProject(stored.project, project)) return stored;
  const state = stateName(project);
  if (!stored) return { key: projectKey(scope, project.id), scope, project, state, dirty: true };
  return { ...stored, project, state, dirty: true, earlierStates: earlierStatesOf(stored), wasShared: false };
}

/** The names of all states up to the stored one, as far as they are remembered. */
function earlierStatesOf(stored: LocalProjectRecord): string[] {
  return [...(stored.earlierStates ?? []), stateOf(stored)].slice(-mostEarlierStates);
}

/** Hours of work without an answer from the server. */
const mostEarlierStates = 1000;

/** Days of work since the server's last backup. */
const mostEarlierVersions = 1000;

/** The name of the state that a record holds. */
export function stateOf({ state, project }: LocalProjectRecord): string {
  return state ?? stateName(project);
}

/** The checksums of all versions up to the one that the stored copy was last in step with. */
function earlierVersionsOf(stored: LocalProjectRecord | undefined, later: readonly string[] = []): string[] {
  const { earlierVersions = [], baseChecksum } = stored ?? {};
  return [...earlierVersions, ...(baseChecksum ? [baseChecksum] : []), ...later].slice(-mostEarlierVersions);
}

/** The versions that this copy comes from and that the server lost when its data came back from a backup. */
export function lostVersionsOf({ earlierVersions = [], baseChecksum }: LocalProjectRecord): string[] {
  if (!baseChecksum) return earlierVersions;
  // Usually it comes after all of them. After several backups came back it stands there several times.
  const place = earlierVersions.indexOf(baseChecksum);
  return place < 0 ? [] : earlierVersions.slice(place + 1);
}

/** The record after the server's copy arrived, which never replaces changes made here nor a newer version. */
export function mergeRemoteRecord(
  { project, version = 0, checksum, earlierVersions, wasShared = false }: ServerProject,
  scope: string,
  stored: LocalProjectRecord | undefined,
): LocalProjectRecord {
  if (stored?.baseVersion !== undefined && version < stored.baseVersion) return stored;
  const state = stateName(project);
  const base = {
    baseVersion: version,
    baseChecksum: checksum,
    earlierVersions: earlierVersionsOf(stored, earlierVersions),
    conflict: false,
  };
  const inStep = { key: projectKey(scope, project.id), scope, project, state, wasShared, ...base };
  if (!stored) return { ...inStep, dirty: false };
  // When both are the same, the server has an upload from here whose answer got lost.
  if (stored.dirty === false || sameProject(stored.project, project))
    return { ...inStep, dirty: false, earlierStates: earlierStatesOf(stored) };
  // It may also have an earlier one; then only the edits since are missing there.
  const isEarlier = stored.earlierStates?.includes(state) || (checksum && stored.earlierVersions?.includes(checksum));
  if (isEarlier) return { ...stored, dirty: true, ...base };
  return { ...stored, dirty: true, conflict: stored.baseVersion !== version };
}

/** The record after the server confirmed `project` as `version`. Edits made during the upload still wait for theirs. */
export function uploadedRecord(
  stored: LocalProjectRecord | undefined,
  project: AnimationProject,
  version: number,
  checksum?: string,
): LocalProjectRecord | undefined {
  if (!stored || (stored.baseVersion ?? 0) >= version) return stored;
  const base = { baseVersion: version, baseChecksum: checksum, conflict: false };
  return {
    ...stored,
    ...base,
    earlierVersions: earlierVersionsOf(stored),
    dirty: !sameProject(stored.project, project),
  };
}

/**
 * The record after the server turned out to lack the version that it comes from: the server's data came back from a backup, or the project was deleted
 * and made anew. All of it is then missing there, and goes up again unless the server has something that it doesn't come from.
 */
export function wentBackRecord({ baseVersion, baseChecksum, ...stored }: LocalProjectRecord): LocalProjectRecord {
  const earlierVersions = earlierVersionsOf({ ...stored, baseChecksum });
  return { ...stored, earlierVersions, dirty: true, conflict: false };
}

/** Whether two copies of a project are equal. Almost every edit shows in `updatedAt`, before megabytes are compared. */
export function sameProject(a: AnimationProject, b: AnimationProject): boolean {
  return a.updatedAt === b.updatedAt && sameJson(a, b);
}
