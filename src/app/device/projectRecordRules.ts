import type { AnimationProject } from '#animation/document';
import { type ServerProject, sameJson } from '#platform';
import { type LocalProjectRecord, projectKey } from './LocalProjectRecord';

/** The record after the user saved the project. A save that changes nothing leaves it as it is. */
export function localSaveRecord(
  project: AnimationProject,
  scope: string,
  stored: LocalProjectRecord | undefined,
): LocalProjectRecord {
  if (stored && sameProject(stored.project, project)) return stored;
  if (!stored) return { key: projectKey(scope, project.id), scope, project, dirty: true };
  if (stored.dirty === false) return { ...stored, project, dirty: true, earlierStates: [] };
  const earlierStates = [...(stored.earlierStates ?? []), stored.project.updatedAt].slice(-mostEarlierStates);
  return { ...stored, project, earlierStates };
}

/** Hours of work without an answer from the server. */
const mostEarlierStates = 1000;

/** The record after the server's copy arrived, which never replaces changes made here nor a newer version. */
export function mergeRemoteRecord(
  { project, version = 0 }: ServerProject,
  scope: string,
  stored: LocalProjectRecord | undefined,
): LocalProjectRecord {
  if (stored?.baseVersion !== undefined && version < stored.baseVersion) return stored;
  // When both are the same, the server has an upload from here whose answer got lost.
  if (stored && stored.dirty !== false && !sameProject(stored.project, project)) {
    // It may also have an earlier one; then only the edits since are missing there.
    if (stored.earlierStates?.includes(project.updatedAt))
      return { ...stored, dirty: true, baseVersion: version, conflict: false };
    return { ...stored, dirty: true, conflict: stored.baseVersion !== version };
  }
  return { key: projectKey(scope, project.id), scope, project, dirty: false, baseVersion: version, conflict: false };
}

/** The record after the server confirmed `project` as `version`. Edits made during the upload still wait for theirs. */
export function uploadedRecord(
  stored: LocalProjectRecord | undefined,
  project: AnimationProject,
  version: number,
): LocalProjectRecord | undefined {
  if (!stored || (stored.baseVersion ?? 0) >= version) return stored;
  return { ...stored, baseVersion: version, conflict: false, dirty: !sameProject(stored.project, project) };
}

/** Whether two copies of a project are equal. Almost every edit shows in `updatedAt`, before megabytes are compared. */
export function sameProject(a: AnimationProject, b: AnimationProject): boolean {
  return a.updatedAt === b.updatedAt && sameJson(a, b);
}
