import { isDeepEqual } from '#basics';
import { checkJsonBudget } from '../checks/checkJsonBudget';
import { checkFieldSet, isCollaborationId, isPlainRecord, type PlainRecord } from '../checks/plainRecords';
import { rejectCollaborationInput } from '../checks/refusals';
import { sharedLimits } from '../checks/sharedLimits';
import { isChangePath } from './changePaths';

/** One value of a `CollaborationDocument` that was added, replaced or removed. */
export interface CollaborationChange {
  readonly path: readonly string[];
  readonly beforeExists: boolean;
  /** What has to stand there, or the change no longer fits. Null when nothing does, as `after`. */
  readonly before: unknown;
  readonly afterExists: boolean;
  readonly after: unknown;
}

/** What one person did in one step. It is applied whole or not at all. */
export interface CollaborationOperation {
  readonly id: string;
  /** The revision of the project on which it was made. */
  readonly baseRevision: number;
  readonly changes: readonly CollaborationChange[];
  /** What the history calls it. */
  readonly label: string;
  /** The operation that this one takes back. */
  readonly undoOf?: string;
}

const mostChanges = 25_000;
const changeFields = { required: ['path', 'beforeExists', 'before', 'afterExists', 'after'], optional: [] };
const operationFields = { required: ['id', 'baseRevision', 'changes', 'label'], optional: ['undoOf'] };

/** Refuses changes that say nothing clear: without a proper path, or two of them about the same value. */
export function validateChanges(changes: unknown): asserts changes is readonly CollaborationChange[] {
  if (!Array.isArray(changes) || changes.length > mostChanges) rejectCollaborationInput('число изменений');
  checkJsonBudget(changes, sharedLimits.operation);
  for (const change of changes) {
    if (!isPlainRecord(change)) rejectCollaborationInput('изменение');
    checkFieldSet(change, changeFields);
    if (!isMeaningful(change)) rejectCollaborationInput('изменение');
  }
  checkPaths(changes as readonly CollaborationChange[]);
}

function isMeaningful({ path, beforeExists, before, afterExists, after }: PlainRecord): boolean {
  return (
    isChangePath(path) &&
    typeof beforeExists === 'boolean' &&
    typeof afterExists === 'boolean' &&
    (beforeExists || before === null) &&
    (afterExists || after === null) &&
    (beforeExists || afterExists) &&
    !(beforeExists && afterExists && isDeepEqual(before, after))
  );
}

function checkPaths(changes: readonly CollaborationChange[]): void {
  const paths = new Set(changes.map(({ path }) => JSON.stringify(path)));
  if (paths.size < changes.length) rejectCollaborationInput('повторяющийся путь');
  for (const { path } of changes)
    for (let length = 1; length < path.length; length++)
      if (paths.has(JSON.stringify(path.slice(0, length))))
        rejectCollaborationInput('пересекающиеся пути одной транзакции');
}

export function validateOperation(operation: unknown): CollaborationOperation {
  checkJsonBudget(operation, sharedLimits.operation);
  if (!isPlainRecord(operation)) rejectCollaborationInput('операция');
  checkFieldSet(operation, operationFields);
  const { id, baseRevision, label, undoOf, changes } = operation;
  if (
    !isCollaborationId(id) ||
    !Number.isSafeInteger(baseRevision) ||
    (baseRevision as number) < 0 ||
    typeof label !== 'string' ||
    !label.trim() ||
    label.length > 160 ||
    !(undoOf === undefined || isCollaborationId(undoOf))
  )
    rejectCollaborationInput('метаданные');
  validateChanges(changes);
  if (!changes.length) rejectCollaborationInput('пустая операция');
  return operation as unknown as CollaborationOperation; // every field was looked at above
}
