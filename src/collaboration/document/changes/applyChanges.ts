import type { AnimationProject } from '#animation/document';
import { isDeepEqual } from '#basics';
import type { CollaborationDocument } from '../CollaborationDocument';
import { checkJsonBudget } from '../checks/checkJsonBudget';
import { isPlainRecord } from '../checks/plainRecords';
import { CollaborationConflict } from '../checks/refusals';
import { sharedLimits } from '../checks/sharedLimits';
import { validateCollaborationProject } from '../checks/validateCollaborationProject';
import { fromCollaborationDocument } from '../fromCollaborationDocument';
import { checkPictureCount } from '../pictures/checkPictureCount';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { type CollaborationChange, validateChanges } from './CollaborationChange';
import { isOrderPath, mergeOrder } from './mergeOrder';

/**
 * All changes or none. Each must find the value that stood there when it was made, else it throws a `CollaborationConflict`;
 * only lists of ids are merged. Without `check` it only needs its place.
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
  const after = writeChanges(before, check ? changes.map((change) => fitted(before, change)) : changes);
  const changed = fromCollaborationDocument(after, project);
  checkJsonBudget(changed, sharedLimits.project);
  validateCollaborationProject(changed);
  checkPictureCount(changed, project);
  return changed;
}

/** The change as it fits the document now. Two people who add layers at the same moment both change their order; both layers stay. */
function fitted(document: CollaborationDocument, change: CollaborationChange): CollaborationChange {
  const { path, beforeExists, before, after } = change;
  const { exists, value } = readPath(document, path);
  if (exists === beforeExists && (!exists || isDeepEqual(value, before))) return change;
  const order = isOrderPath(path) && mergeOrder(value, before, after);
  if (order) return { ...change, after: order };
  throw new CollaborationConflict(path);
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
  return writeChanges(document, [{ ...change, path }]);
}

/** The same for many changes. Each record on their way is copied once, however many of its fields change. */
function writeChanges(
  document: CollaborationDocument,
  changes: readonly Pick<CollaborationChange, 'path' | 'afterExists' | 'after'>[],
): CollaborationDocument {
  const copies = new Set<unknown>();

  function copyOf(record: unknown, path: readonly string[]): Record<string, unknown> {
    if (!isPlainRecord(record)) throw new CollaborationConflict(path, 'Родительский элемент удалён или изменён.');
    if (copies.has(record)) return record;
    const copy = { ...record };
    copies.add(copy);
    return copy;
  }

  const written = copyOf(document, []);
  for (const { path, afterExists, after } of changes) {
    let record = written;
    for (const [k, step] of path.slice(0, -1).entries()) {
      // A track may come with its first key.
      const isTrack = path[k - 1] === 'tracks';
      record[step] = copyOf(record[step] ?? (isTrack ? {} : undefined), path);
      record = record[step] as Record<string, unknown>; // just copied
    }
    const [field] = path.slice(-1);
    if (afterExists) record[field] = after;
    else delete record[field];
  }
  return written as unknown as CollaborationDocument; // fromCollaborationDocument checks what it became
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
