import { base64ToBytes, bytesToBase64, generateId, WorkerFailure } from '#basics';
import type { DesignEdits } from '#design/formats';
import { createUnsavedStore, saveLeftWork, withTexts } from '#platform';
import { maxDesignBytes } from './checkDesign';
import type { DesignDescription, DesignDocument, DesignRecord } from './DesignDocument';
import type { RecordUpdate } from './designDatabase';
import { designRecordKey } from './designRecordKey';
import { localDesignRecord } from './designRecordRules';
import { lastInStep } from './lastInStep';
import { copyOfDesign } from './newDesign';
import { withEditsOnTop } from './withEditsOnTop';

interface UnsavedDesign {
  key: string;
  scope: string;
  description: DesignDescription;
  /** The whole design, as Base64; of a large one only its edits find room. */
  file?: string;
  bases: readonly Base[];
  /** Earlier pages don't say when. */
  leftAt?: number;
}

/** A state that the device may hold by then, under the date that names it. */
interface Base {
  from: string;
  title?: string;
  /** It and the edited design as files, which hold at least all records that differ. */
  before?: string;
  after?: string;
}

/** What pages of an earlier studio leave: a whole design with the names of those states, or the edits of a large one. */
type FormerDesign = Omit<UnsavedDesign, 'file' | 'bases'> &
  (
    | { base64: string; earlierStates: readonly string[] }
    | { steps: readonly { from: DesignDescription; before: string; after: string }[] }
  );

type Update = (...change: RecordUpdate) => Promise<void>;

/**
 * Keeps a design while its page ends. `madeFrom` is what the device may hold by then without any edit from elsewhere, the oldest first. A page that may
 * yet stay forgets it once it is saved after all.
 */
export function keepUnsavedDesign(
  { bytes, ...description }: DesignDocument,
  scope: string,
  madeFrom: readonly DesignDocument[],
  saving?: Promise<unknown>,
): Promise<void> {
  const left = { key: generateId(), scope, description, file: bytesToBase64(bytes), leftAt: Date.now() };
  const bases = madeFrom.map(({ updatedAt: from, title, bytes }) => ({ from, title, before: bytesToBase64(bytes) }));
  const names = bases.map(({ from }) => ({ from }));
  return unsaved.leave({ ...left, bases }, () => JSON.stringify({ ...left, bases: names }), saving);
}

/** The same for a large design, of which only the edits find room: those since each state that the device may hold by then, oldest first. */
export function keepUnsavedEdits(
  { bytes: _file, ...description }: DesignDocument,
  scope: string,
  steps: readonly { from: DesignDocument; edits: DesignEdits }[],
  saving?: Promise<unknown>,
): Promise<void> {
  const bases = steps.map(({ from: { updatedAt, title }, edits }) => ({
    from: updatedAt,
    title,
    before: bytesToBase64(edits.before),
    after: bytesToBase64(edits.after),
  }));
  return unsaved.leave({ key: generateId(), scope, description, bases, leftAt: Date.now() }, undefined, saving);
}

/** Saves what earlier pages had no time for. */
export function saveUnsavedDesigns(update: Update): Promise<void> {
  return unsaved.saveAll(async (left) => {
    const { key, scope, description, file, bases, leftAt } = inTodaysForm(left);
    const whole = bytesOf(file);
    const read = async () => {
      let found: DesignRecord | undefined;
      await update(description.id, scope, (stored) => {
        found = stored;
        return undefined;
      });
      return found;
    };
    /** Without a join, the edits of a large design are put on whatever is there. */
    const edited = async ({ document }: DesignRecord, base: Base | undefined) => {
      if (whole) return { ...description, bytes: whole };
      const [before, after] = [bytesOf(base?.before), bytesOf(base?.after)];
      return before && after && withEdits(document, description, { before, after });
    };
    await saveLeftWork({
      state: description.updatedAt,
      bases,
      read,
      stateOf: ({ document }) => document.updatedAt,
      async edit(stored, base, isHeld) {
        const [before, after] = [bytesOf(base?.before), bytesOf(base?.after) ?? whole];
        const { title = description.title } = base ?? {};
        const document = isHeld
          ? await edited(stored, base)
          : before &&
            after &&
            (await withEditsOnTop(
              { ...description, title, bytes: before },
              { ...description, bytes: after },
              stored.document,
            ));
        return document && localDesignRecord(document, scope, stored);
      },
      async save(record, replaced) {
        let isSaved = false;
        await update(description.id, scope, (stored) => {
          isSaved = stored?.document.updatedAt === replaced;
          if (isSaved && stored && leftAt) lastInStep.noteEdit(designRecordKey(scope, description.id), stored, leftAt);
          return isSaved ? record : undefined;
        });
        return isSaved;
      },
      async keepBeside(stored, base) {
        const design = await edited(stored, base);
        if (!design) return;
        const copy = { ...copyOfDesign(design), id: key };
        await update(key, scope, (other) => other ?? localDesignRecord(copy, scope));
      },
    });
  });
}

function inTodaysForm(left: UnsavedDesign | FormerDesign): UnsavedDesign {
  if ('bases' in left) return left;
  if ('steps' in left) {
    const { steps, ...rest } = left;
    return {
      ...rest,
      bases: steps.map(({ from, ...files }) => ({ from: from.updatedAt, title: from.title, ...files })),
    };
  }
  const { base64, earlierStates, ...rest } = left;
  return { ...rest, file: base64, bases: earlierStates.map((from) => ({ from })) };
}

const bytesOf = (base64: string | undefined) => base64ToBytes(base64, maxDesignBytes);

/** Nothing where no such design could ever be saved. */
async function withEdits(
  { bytes }: DesignDocument,
  description: DesignDescription,
  edits: DesignEdits,
): Promise<DesignDocument | undefined> {
  const { editedDesignFile } = await withTexts(import('#design/formats'));
  try {
    return { ...description, bytes: await editedDesignFile(bytes, edits) };
  } catch (failure) {
    if (failure instanceof WorkerFailure) throw failure;
    console.warn('The last edits make no design that can be saved:', failure);
    return undefined;
  }
}

const unsaved = createUnsavedStore<UnsavedDesign, FormerDesign>(
  ['frestovane-left-designs', 'designs'],
  [['frestovane-unsaved-designs', 'designs']],
  ({ description }) => description.title,
);
