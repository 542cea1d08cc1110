import type { AnimationProject } from '#animation/document';
import type { CollaborationDocument } from '../CollaborationDocument';
import { checkJsonBudget } from '../checks/checkJsonBudget';
import { isPlainRecord, sameJsonValue } from '../checks/plainRecords';
import { CollaborationConflict } from '../checks/refusals';
import { validateCollaborationProject } from '../checks/validateCollaborationProject';
import { fromCollaborationDocument } from '../fromCollaborationDocument';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { type CollaborationChange, validateChanges } from './CollaborationChange';

/**
 * All changes or none. Each must find the value that stood there when it was made, else it throws a `CollaborationConflict`.
 * Without `check` it only needs its place.
 */
export function applyChanges(
  project: AnimationProject,
  changes: readonly CollaborationChange[],
  check = true,
): AnimationProject {
  validateChanges(changes);
  if (!changes.length) return project;
  validateCollaborationProject(project);
  const before = toCollaborationDocument(project);
  if (check) for (const change of changes) checkFits(before, change);
  const after = changes.reduce((document, change) => writePath(document, change.path, change), before);
  const changed = fromCollaborationDocument(after, project);
  checkJsonBudget(changed);
  validateCollaborationProject(changed);
  return changed;
}

function checkFits(document: CollaborationDocument, { path, beforeExists, before }: CollaborationChange): void {
  const { exists, value } = readPath(document, path);
  if (exists !== beforeExists || (exists && !sameJsonValue(value, before))) throw new CollaborationConflict(path);
}

export function readPath(
  document: CollaborationDocument,
  path: readonly string[],
): { exists: boolean; value: unknown } {
  let value: unknown = document;
  for (const step of path) {
    if (!isPlainRecord(value) || !Object.hasOwn(value, step)) return { exists: false, value: undefined };
    value = value[step];
  }
  return { exists: true, value };
}

/** A document with the change's new value at the path. All beside the path stays the very same. */
export function writePath(
  document: CollaborationDocument,
  path: readonly string[],
  change: Pick<CollaborationChange, 'afterExists' | 'after'>,
): CollaborationDocument {
  function written(record: unknown, [step, ...rest]: readonly string[]): unknown {
    if (!isPlainRecord(record)) throw new CollaborationConflict(path, 'Родительский элемент удалён или изменён.');
    if (rest.length) return { ...record, [step]: written(record[step], rest) };
    if (change.afterExists) return { ...record, [step]: change.after };
    const { [step]: _, ...others } = record;
    return others;
  }
  return written(document, path) as CollaborationDocument; // fromCollaborationDocument checks what it became
}

/** What takes the changes back. */
export function invertChanges(changes: readonly CollaborationChange[]): readonly CollaborationChange[] {
  validateChanges(changes);
  return changes.map(({ path, beforeExists, before, afterExists, after }) => ({
    path: [...path],
    beforeExists: afterExists,
    before: after,
    afterExists: beforeExists,
    after: before,
  }));
}
