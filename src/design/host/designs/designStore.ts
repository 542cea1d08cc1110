import { announceChange, keepStorage, newestFirst, type StoreFailureTexts, withRoom } from '#platform';
import { validateDesignDocument } from './checkDesign';
import {
  type DesignDocument,
  type DesignRecord,
  type DesignSummary,
  designSummaryOf,
  sameDesignSummary,
} from './DesignDocument';
import {
  inDesignStores,
  type RecordUpdate,
  readDesignForCloud,
  updateDesignFromCloud,
  updateDesignRecord,
  withDesignPart,
} from './designDatabase';
import { keepDesignPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';
import { acknowledgedDesignRecord, localDesignRecord, remoteDesignRecord } from './designRecordRules';
import { lastInStep } from './lastInStep';

/** The designs that this device keeps for a scope, newest first. */
export async function listDesigns(scope = 'guest'): Promise<DesignSummary[]> {
  const rows = await inDesignStores('readonly', readingFailures, (transaction) =>
    transaction.objectStore('summaries').index('scope').getAll(scope),
  );
  // The summaries come in the order of their ids, in which designs of the same moment stay.
  return rows.map(({ key, ...row }) => ({ ...row, dirty: row.dirty !== false })).sort(newestFirst);
}

/** One design, if this device keeps it. What is damaged here and whole in the cloud has yet to come from there. */
export function getDesign(id: string, scope = 'guest'): Promise<DesignRecord | undefined> {
  const key = designRecordKey(scope, id);
  return withDesignPart('readonly', readingFailures, ['documents', key], async (transaction, file) =>
    readDesignForCloud(await transaction.objectStore('summaries').get(key), file),
  );
}

/** The file from which a design was first imported. */
export async function getOriginalDesign(id: string, scope = 'guest'): Promise<DesignDocument | undefined> {
  const key = designRecordKey(scope, id);
  const found = await inDesignStores('readonly', readingFailures, (transaction) =>
    transaction.objectStore('originals').get(key),
  );
  return found?.document;
}

/** Changes a record for the user's own work, for which a full device has a reserve. */
function updateOwnWork(...update: RecordUpdate): Promise<void> {
  return withRoom(update[1], () => updateDesignRecord(...update));
}

/** Keeps what the user made. */
export async function saveDesign(document: DesignDocument, scope = 'guest'): Promise<void> {
  const copy = checkedDesignCopy(document);
  await updateOwnWork(copy.id, scope, (stored) => localDesignRecord(copy, scope, stored));
}

/**
 * Keeps an edited design if the device still holds the state that it was made from.
 * Otherwise another window was here: what it left stays, and the answer is false.
 */
export async function saveEditedDesign(
  document: DesignDocument,
  scope: string,
  madeFrom: DesignDocument,
): Promise<boolean> {
  const copy = checkedDesignCopy(document);
  let isSaved = false;
  await updateOwnWork(copy.id, scope, (stored) => {
    isSaved = stored !== undefined && sameDesignSummary(designSummaryOf(stored.document), designSummaryOf(madeFrom));
    if (isSaved && stored) lastInStep.noteEdit(designRecordKey(scope, copy.id), stored);
    return isSaved ? localDesignRecord(copy, scope, stored) : undefined;
  });
  if (isSaved && scope === 'guest') keepStorage();
  return isSaved;
}

/** Keeps a design that came from a file, with the file beside it. */
export async function saveImportedDesign(document: DesignDocument, scope = 'guest'): Promise<void> {
  const copy = checkedDesignCopy(document);
  await updateOwnWork(copy.id, scope, (stored) => localDesignRecord(copy, scope, stored), copy);
}

/** Keeps the server's copy of a design, unless this device has changes of its own. */
export async function mergeRemoteDesign(document: DesignDocument, scope: string, version: number): Promise<void> {
  checkDesignVersion(version);
  const copy = checkedDesignCopy(document);
  await updateFromCloud(copy.id, scope, (stored) => remoteDesignRecord(copy, scope, version, stored));
}

/** Changes a record by what came from the cloud. */
export async function updateFromCloud(...[id, scope, change]: RecordUpdate): Promise<void> {
  let isReplaced = false;
  await updateDesignFromCloud(id, scope, (stored) => {
    const changed = change(stored);
    isReplaced = Boolean(stored && changed && changed.document.updatedAt !== stored.document.updatedAt);
    return changed;
  });
  // Its picture shows what was here before. The editor makes a new one.
  if (isReplaced) await keepDesignPicture(id, scope);
}

/** Notes that the server confirmed `document` as its `version`. */
export async function acknowledgeDesign(document: DesignDocument, scope: string, version: number): Promise<void> {
  checkDesignVersion(version);
  const copy = checkedDesignCopy(document);
  await updateDesignRecord(copy.id, scope, (stored) => {
    const changed = acknowledgedDesignRecord(stored, copy, version);
    const confirmed = changed?.dirty && { ...changed, document: copy, dirty: false };
    if (confirmed) lastInStep.noteEdit(designRecordKey(scope, copy.id), confirmed);
    return changed;
  });
}

/** Deletes a design with its original; given the summary that the user saw, or null for none, only while that is still what is stored. */
export async function removeDesign(id: string, scope = 'guest', expected?: DesignSummary | null): Promise<void> {
  const key = designRecordKey(scope, id);
  await inDesignStores('readwrite', deletingFailures, async (transaction) => {
    const stored = expected !== undefined && (await transaction.objectStore('summaries').get(key));
    if (stored && !(expected && seenFields.every((field) => stored[field] === expected[field])))
      throw new Error('Проект изменился. Откройте его ещё раз.');
    await Promise.all(Array.from(transaction.objectStoreNames, (name) => transaction.objectStore(name).delete(key)));
  });
  lastInStep.forget(key);
  announceChange({ key, state: undefined });
  await keepDesignPicture(id, scope);
}

const seenFields = ['baseVersion', 'updatedAt', 'dirty', 'byteLength', 'title'] as const;

/** What happens to the caller's bytes later doesn't reach the store. */
function checkedDesignCopy(document: DesignDocument): DesignDocument {
  validateDesignDocument(document);
  const { id, title, createdAt, updatedAt, bytes } = document;
  return { id, title, createdAt, updatedAt, bytes: bytes.slice() };
}

function checkDesignVersion(version: number): void {
  if (!Number.isSafeInteger(version) || version < 1) throw new Error('Некорректная версия дизайна.');
}

const readingFailures: StoreFailureTexts = { failed: 'Не удалось прочитать дизайны на устройстве.' };

const deletingFailures: StoreFailureTexts = { failed: 'Не удалось удалить дизайн.' };
