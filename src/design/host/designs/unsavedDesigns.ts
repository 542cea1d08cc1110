import { base64ToBytes, bytesToBase64, generateId } from '#basics';
import { createUnsavedStore } from '#platform';
import { maxDesignBytes } from './checkDesign';
import type { DesignDescription, DesignDocument } from './DesignDocument';
import type { RecordUpdate } from './designDatabase';
import { localDesignRecord } from './designRecordRules';
import { copyOfDesign } from './newDesign';

interface UnsavedDesign {
  key: string;
  scope: string;
  description: DesignDescription;
  base64: string;
  earlierStates: string[];
}

/** Keeps a design while its page ends. `earlierStates` are the dates of what the device may hold by then without any edit from elsewhere. */
export function keepUnsavedDesign(
  { bytes, ...description }: DesignDocument,
  scope: string,
  earlierStates: string[],
): Promise<void> {
  return unsaved.leave({ key: generateId(), scope, description, base64: bytesToBase64(bytes), earlierStates });
}

/** Saves what earlier pages had no time for, unless the design was deleted. Beside edits of another window it goes on as a copy. */
export function saveUnsavedDesigns(update: (...change: RecordUpdate) => Promise<void>): Promise<void> {
  return unsaved.saveAll(async ({ key, scope, description, base64, earlierStates }) => {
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
  });
}

const unsaved = createUnsavedStore<UnsavedDesign>('frestovane-unsaved-designs', 'designs');
