import { base64ToBytes, bytesToBase64, generateId, WorkerFailure } from '#basics';
import type { DesignEdits } from '#design/formats';
import { createUnsavedStore, withTexts } from '#platform';
import { maxDesignBytes } from './checkDesign';
import type { DesignDescription, DesignDocument, DesignRecord } from './DesignDocument';
import type { RecordUpdate } from './designDatabase';
import { localDesignRecord } from './designRecordRules';
import { copyOfDesign } from './newDesign';
import { withEditsOnTop } from './withEditsOnTop';

interface UnsavedDesign {
  key: string;
  scope: string;
  description: DesignDescription;
  base64: string;
  earlierStates: string[];
}

interface UnsavedEdits extends Pick<UnsavedDesign, 'key' | 'scope' | 'description'> {
  /** Since each state that the device may hold by then, oldest first. */
  steps: { from: DesignDescription; before: string; after: string }[];
}

type Update = (...change: RecordUpdate) => Promise<void>;

/** Keeps a design while its page ends. `earlierStates` are the dates of what the device may hold by then without any edit from elsewhere. */
export function keepUnsavedDesign(
  { bytes, ...description }: DesignDocument,
  scope: string,
  earlierStates: string[],
): Promise<void> {
  return unsaved.leave({ key: generateId(), scope, description, base64: bytesToBase64(bytes), earlierStates });
}

/** The same for a large design, of which only the edits find room: those since each state that the device may hold by then, oldest first. */
export function keepUnsavedEdits(
  { bytes: _file, ...description }: DesignDocument,
  scope: string,
  steps: readonly { from: DesignDocument; edits: DesignEdits }[],
): Promise<void> {
  return unsaved.leave({
    key: generateId(),
    scope,
    description,
    steps: steps.map(({ from: { bytes: _known, ...from }, edits: { before, after } }) => ({
      from,
      before: bytesToBase64(before),
      after: bytesToBase64(after),
    })),
  });
}

/** Saves what earlier pages had no time for, unless the design was deleted. */
export function saveUnsavedDesigns(update: Update): Promise<void> {
  return unsaved.saveAll((left) => ('steps' in left ? saveEdits(left, update) : saveWhole(left, update)));
}

/** Beside edits of another window it goes on as a copy. */
async function saveWhole(
  { key, scope, description, base64, earlierStates }: UnsavedDesign,
  update: Update,
): Promise<void> {
  const bytes = base64ToBytes(base64, maxDesignBytes);
  if (!bytes) return;
  const design = { ...description, bytes };
  let isChangedElsewhere = false;
  await update(design.id, scope, (stored) => {
    const state = stored?.document.updatedAt;
    if (!state || state === design.updatedAt) return;
    if (earlierStates.includes(state)) return localDesignRecord(design, scope, stored);
    isChangedElsewhere = true;
    return;
  });
  if (!isChangedElsewhere) return;
  // Another page that starts just now may have made the same copy.
  await update(key, scope, (stored) => stored ?? localDesignRecord({ ...copyOfDesign(design), id: key }, scope));
}

/** Also on top of what another window has changed since. */
async function saveEdits({ key, scope, description, steps }: UnsavedEdits, update: Update): Promise<void> {
  const { id, updatedAt } = description;
  for (;;) {
    let found: DesignRecord | undefined;
    await update(id, scope, (stored) => {
      found = stored;
      return undefined;
    });
    if (!found) return;
    const { document, earlierStates = [] } = found;
    const states = [...earlierStates, document.updatedAt];
    // Another page that starts just now may have saved them.
    if (states.includes(updatedAt)) return;
    const { from, ...texts } = steps.findLast((step) => states.includes(step.from.updatedAt)) ?? steps[0];
    const [before, after] = [texts.before, texts.after].map((text) => base64ToBytes(text, maxDesignBytes));
    if (!before || !after) return;
    const isSameState = from.updatedAt === document.updatedAt;
    const joined =
      !isSameState && (await withEditsOnTop({ ...from, bytes: before }, { ...description, bytes: after }, document));
    const edited = joined || (await withEdits(document, description, { before, after }));
    if (!edited) return;
    if (!isSameState && !joined)
      return saveWhole({ key, scope, description, base64: bytesToBase64(edited.bytes), earlierStates: [] }, update);
    let isSaved = false;
    await update(id, scope, (stored) => {
      isSaved = stored?.document.updatedAt === document.updatedAt;
      return isSaved ? localDesignRecord({ ...edited, updatedAt }, scope, stored) : undefined;
    });
    if (isSaved) return;
  }
}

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

const unsaved = createUnsavedStore<UnsavedDesign | UnsavedEdits>('frestovane-unsaved-designs', 'designs');
