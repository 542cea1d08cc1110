/*
 * What becomes of a project when the device's copy and the server's meet:
 *
 * | the device has      | the server has                                        | what happens                                                      |
 * |---------------------|-------------------------------------------------------|-------------------------------------------------------------------|
 * | nothing             | a version                                             | the device takes it                                               |
 * | a copy of version n | an earlier version, in an answer that was overtaken   | nothing                                                           |
 * | no edits            | a newer version                                       | the device takes it                                               |
 * | edits               | the same project: an upload whose answer got lost     | both are in step                                                  |
 * | edits               | the state that they were made from, or an earlier one | the edits stay and go up                                          |
 * | edits               | a newer version that was there before they began      | the device takes it, with the edits on top (`takeUnderEdits`)     |
 * | edits               | anything else                                         | a conflict: the edits stay, and the user decides                  |
 * | a conflict's copy   | anything, or nothing                                  | the device takes it, or lets the project go                       |
 * | a copy of version n | no such version, as its data came back from a backup  | the copy goes up again, unless it doesn't come from what is there |
 *
 * Clocks decide nothing. `stateName` names each state of a project: a window saves only over the state that its edit was made from, and the names of
 * earlier states show which of the server's versions came from here. A restored server may count to the same version again, so each version has a
 * checksum, too. The device remembers those of the versions before its own, and tells the server which ones it brings back: so older copies elsewhere are
 * replaced, and not taken for other versions.
 *
 * The way there: the editor's `onSave`, `saveProject` (`studio/library/createProjectSaving.ts`), the device, and one upload after the other for each
 * project. Other devices ask for the revision, and then for a list that leaves out what they have (`createCloudSync.ts`). Whole projects come one by one
 * (`createCloudDownloads.ts`); what somebody opens (`createNewestVersions.ts`) or has open (`createRenewal.ts`) is asked for by itself, and the
 * editor saves before a newer version takes its place. None of it ever fills the device: `fillSpaceReserve` keeps some room, which the user's next save
 * gets when there is no other. A page that ends puts what is open aside in one request, and the next page saves it (`createUnsavedStore`), by one table
 * for all that people make (`saveLeftWork`). Where the device holds another state by now than an edit was made from, `createDeviceCopy` puts the edit on
 * top, whoever that came from. Designs go the same way, with `saveEditedDesign` and `createOpenDesign`; of large ones a page that ends leaves only its
 * edits.
 */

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
  return { ...stored, dirty: true, conflict: stored.baseVersion !== version, isGone: false };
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

/** The record once a copy has all that only this device knew of it: it gives way to whatever the server has, or goes if that has none. */
export function givenUpRecord(stored: LocalProjectRecord): LocalProjectRecord {
  const earlierVersions = earlierVersionsOf(stored);
  return { ...stored, earlierVersions, baseVersion: 0, baseChecksum: undefined, dirty: false, conflict: false };
}

/**
 * The record of a project that somebody had in an account which is lost, for their next one, where this device may have the project already. It goes over
 * with all that is known of it, and the cloud tells whether it lacks it, as after a backup came back. Nothing where each side has what the other lacks.
 */
export function inheritedRecord(
  left: LocalProjectRecord,
  scope: string,
  stored: LocalProjectRecord | undefined,
): LocalProjectRecord | undefined {
  const inherited = { ...left, key: projectKey(scope, left.project.id), scope };
  if (!stored) return inherited;
  const isPartOf = (older: LocalProjectRecord, newer: LocalProjectRecord) =>
    [...(newer.earlierStates ?? []), stateOf(newer)].includes(stateOf(older)) ||
    (older.dirty === false && older.baseChecksum && earlierVersionsOf(newer).includes(older.baseChecksum));
  if (isPartOf(left, stored)) return stored;
  // What is clean lies in the cloud as well.
  return stored.dirty === false || isPartOf(stored, left) ? inherited : undefined;
}

/** Whether two copies of a project are equal. Almost every edit shows in `updatedAt`, before megabytes are compared. */
export function sameProject(a: AnimationProject, b: AnimationProject): boolean {
  return a.updatedAt === b.updatedAt && sameJson(a, b);
}
