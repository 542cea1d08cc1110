import type { AnimationProject } from '#animation/document';
import { fieldOf, isDeepEqual } from '#basics';
import { checkJsonBudget } from '../checks/checkJsonBudget';
import { isPlainRecord } from '../checks/plainRecords';
import { rejectCollaborationInput } from '../checks/refusals';
import { sharedLimits } from '../checks/sharedLimits';
import { validateCollaborationProject } from '../checks/validateCollaborationProject';
import { checkPictureCount } from '../pictures/checkPictureCount';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { type CollaborationChange, validateChanges } from './CollaborationChange';
import { isChangePath, isContainerPath, isKeyPath } from './changePaths';

/** What has to be changed in one project to get the other. */
export function diffProjects(before: AnimationProject, after: AnimationProject): readonly CollaborationChange[] {
  validateCollaborationProject(before);
  validateCollaborationProject(after);
  checkPictureCount(after, before);
  checkJsonBudget(after, sharedLimits.project);
  if (before.id !== after.id || before.schemaVersion !== after.schemaVersion || before.createdAt !== after.createdAt)
    rejectCollaborationInput('нельзя менять идентичность проекта');
  const changes: CollaborationChange[] = [];
  compare([], toCollaborationDocument(before), toCollaborationDocument(after), changes);
  validateChanges(changes);
  return changes;
}

/** `undefined` is a value that isn't there. */
function compare(path: readonly string[], before: unknown, after: unknown, changes: CollaborationChange[]): void {
  if (isDeepEqual(before, after)) return;
  // A track may come with its first key and go with its last, but no change is about a whole one.
  const [from, to] = isChangePath(path) ? [before, after] : [before ?? {}, after ?? {}];
  if (isPlainRecord(from) && isPlainRecord(to) && isComparedByField(path)) {
    for (const field of new Set([...Object.keys(from), ...Object.keys(to)]))
      compare([...path, field], fieldOf(from, field), fieldOf(to, field), changes);
    return;
  }
  if (!isChangePath(path)) rejectCollaborationInput('неподдерживаемый путь изменения');
  changes.push({
    path,
    beforeExists: before !== undefined,
    before: before ?? null,
    afterExists: after !== undefined,
    after: after ?? null,
  });
}

/** Whether a record in a document is no value of its own: two people can change its fields at the same time. */
export function isComparedByField(path: readonly string[]): boolean {
  return !isKeyPath(path) && (isContainerPath(path) || !isChangePath(path));
}
