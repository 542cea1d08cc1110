import type { DBSchema, IDBPDatabase, IDBPTransaction } from 'idb';
import {
  announceChange,
  connectDatabase,
  damaged,
  designDatabaseName,
  type Found,
  inTransaction,
  type StoreFailureTexts,
  withRecord,
} from '#platform';
import {
  type DesignDocument,
  type DesignRecord,
  type DesignState,
  type DesignSummary,
  designSummaryOf,
} from './DesignDocument';
import { designRecordKey } from './designRecordKey';
import { lastInStep } from './lastInStep';
import { saveUnsavedDesigns } from './unsavedDesigns';

interface DesignSchema extends DBSchema {
  summaries: { key: string; value: SummaryRow; indexes: { scope: string } };
  documents: { key: string; value: { key: string; bytes: Uint8Array } };
  originals: { key: string; value: { key: string; document: DesignDocument } };
}

/** Old rows say nothing of changes, and count as changed. */
export type SummaryRow = Omit<DesignSummary, 'dirty'> & Partial<Pick<DesignState, 'dirty'>> & { key: string };

/** The designs on this device, with all that earlier pages had no time to save. */
export async function openDesignDatabase(): Promise<IDBPDatabase<DesignSchema>> {
  savingUnsaved ??= saveUnsavedDesigns((...update) => updateRecord(openDesigns, readDesignRecord, ...update))
    .catch((failure) => console.warn('What an earlier page could not save waits for the next one:', failure))
    .then(() => void lastInStep.tidy(async (key) => (await openDesigns()).get('summaries', key)));
  await savingUnsaved;
  return openDesigns();
}

let savingUnsaved: Promise<void> | undefined;

const openDesigns = connectDatabase<DesignSchema>(designDatabaseName, 2, (database) => {
  if (!database.objectStoreNames.contains('summaries')) {
    database.createObjectStore('summaries', { keyPath: 'key' }).createIndex('scope', 'scope');
    database.createObjectStore('documents', { keyPath: 'key' });
  }
  if (!database.objectStoreNames.contains('originals')) database.createObjectStore('originals', { keyPath: 'key' });
});

type Stores = ['summaries', 'documents', 'originals'];
const stores: Stores = ['summaries', 'documents', 'originals'];

/** Does `work` with everything that this device keeps of designs in one transaction. */
export function inDesignStores<Mode extends IDBTransactionMode, Result>(
  mode: Mode,
  texts: StoreFailureTexts,
  work: (transaction: IDBPTransaction<DesignSchema, Stores, Mode>) => Promise<Result>,
): Promise<Result> {
  return inTransaction(openDesignDatabase, stores, mode, texts, work);
}

/** The same with what lies in one of the stores under `key`, also where that is damaged. */
export function withDesignPart<Mode extends 'readonly' | 'readwrite', Part extends Stores[number], Result>(
  mode: Mode,
  texts: StoreFailureTexts,
  place: readonly [part: Part, key: string],
  work: (
    transaction: IDBPTransaction<DesignSchema, Stores, Mode>,
    found: Found<DesignSchema[Part]['value']>,
  ) => Promise<Result>,
  open = openDesignDatabase,
): Promise<Result> {
  return withRecord<DesignSchema, Stores, Part, Mode, Result>(open, stores, mode, texts, place, work);
}

/** Refuses a design whose file can't be read, for whoever then needs all parts in one transaction. */
export function checkDesignFile(key: string): Promise<void> {
  return withDesignPart('readonly', savingFailures, ['documents', key], async (_, file) => {
    if (file === damaged) throw new DamagedDesign();
  });
}

/** The design that two rows hold together. A half one is refused, so that nothing replaces what is left of it. */
export function readDesignRecord(summary: SummaryRow | undefined, file: DesignFile): DesignRecord | undefined {
  if (!summary && !file) return;
  if (!summary || file === damaged || summary.byteLength !== file?.bytes.length) throw new DamagedDesign();
  const { id, title, createdAt, updatedAt } = summary;
  return { document: { id, title, createdAt, updatedAt, bytes: file.bytes }, ...designStateOf(summary) };
}

type DesignFile = Found<DesignSchema['documents']['value']>;

export class DamagedDesign extends Error {
  constructor() {
    super('Локальная копия дизайна повреждена. Исходные данные сохранены.');
  }
}

/** The same for whoever can get the design from the cloud: a half one counts as none if nothing was changed here since it lay there whole. */
export function readDesignForCloud(summary: SummaryRow | undefined, file: DesignFile): DesignRecord | undefined {
  try {
    return readDesignRecord(summary, file);
  } catch (failure) {
    if (summary?.dirty === false && summary.baseVersion !== undefined) return undefined;
    throw failure;
  }
}

/** The only way in which a design's record changes: read, changed and written in one transaction. Whatever `change` leaves undefined stays. */
export function updateDesignRecord(...update: RecordUpdate): Promise<void> {
  return updateRecord(openDesignDatabase, readDesignRecord, ...update);
}

/** The same for what comes from the cloud. */
export function updateDesignFromCloud(...update: RecordUpdate): Promise<void> {
  return updateRecord(openDesignDatabase, readDesignForCloud, ...update);
}

export type RecordUpdate = [
  id: string,
  scope: string,
  change: (stored: DesignRecord | undefined) => DesignRecord | undefined,
  original?: DesignDocument,
];

async function updateRecord(
  open: typeof openDesignDatabase,
  read: typeof readDesignRecord,
  ...[id, scope, change, original]: RecordUpdate
): Promise<void> {
  const key = designRecordKey(scope, id);
  const place = ['documents', key] as const;
  const write = async (transaction: IDBPTransaction<DesignSchema, Stores, 'readwrite'>, file: DesignFile) => {
    const [summaries, documents, originals] = [
      transaction.objectStore('summaries'),
      transaction.objectStore('documents'),
      transaction.objectStore('originals'),
    ];
    const summary = await summaries.get(key);
    const stored = read(summary, file);
    const changed = change(stored);
    if (!changed || changed === stored) return;
    const { document, ...state } = changed;
    if (!state.dirty) lastInStep.forget(key);
    const hasOriginal = original ? true : (state.hasOriginal ?? summary?.hasOriginal);
    await summaries.put({ key, ...designSummaryOf(document), ...state, hasOriginal });
    await documents.put({ key, bytes: document.bytes });
    // The first import counts.
    if (original && !(await originals.getKey(key))) await originals.put({ key, document: original });
    return document;
  };
  const written = await withDesignPart('readwrite', savingFailures, place, write, open);
  if (written) announceChange({ key, state: written.updatedAt });
}

function designStateOf({
  scope,
  dirty,
  baseVersion,
  conflict,
  isGone,
  earlierStates,
  hasOriginal,
}: SummaryRow): DesignState {
  return { scope, dirty: dirty !== false, baseVersion, conflict, isGone, earlierStates, hasOriginal };
}

export const savingFailures: StoreFailureTexts = { failed: 'Не удалось сохранить дизайн на устройстве.' };
