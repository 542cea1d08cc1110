import { generateId } from '#basics';
import { forgetText, readStoredText, readStoredTexts, storeText } from './storedText';

/*
 * What can't be read may be whole: another program has its file in hand for a moment. So a damaged record counts as lost, and something else may take its
 * place, only where its reading had failed in an earlier page, too. Each such failure has a note of its own: windows that were open by then don't count
 * it, nor does anybody once the record could be read or was replaced.
 */

/** Hears what became of reading a record. True when it is damaged and counts as lost. */
export function noteReading(record: string, isDamaged: boolean): boolean {
  const key = prefix + record;
  const note = readStoredText(key);
  if (!isDamaged) {
    if (note !== undefined) forgetText(key);
    return false;
  }
  if (note === undefined) storeText(key, generateId());
  return note !== undefined && notedBefore.has(note);
}

/** Whether the record could not be read the last time. */
export const isNotedDamaged = (record: string): boolean => readStoredText(prefix + record) !== undefined;

const prefix = 'frestovane-damaged:';

/** The notes that were there when this page began. */
const notedBefore = new Set(readStoredTexts(prefix));
