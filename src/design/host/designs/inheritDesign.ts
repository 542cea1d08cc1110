import { announceChange, damaged, noteReading } from '#platform';
import type { DesignState } from './DesignDocument';
import { checkDesignFile, DamagedDesign, readDesignRecord, savingFailures, withDesignPart } from './designDatabase';
import { getDesignPicture, keepDesignPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';

type Version = Pick<DesignState, 'earlierStates'> & { updatedAt: string };

const isPartOf = ({ updatedAt }: Version, newer: Version) =>
  [...(newer.earlierStates ?? []), newer.updatedAt].includes(updatedAt);

/**
 * Gives a design of a lost account to the next one of the same person, under the same id: their other devices have it as well. It goes over with all that
 * is known of it, and the cloud tells whether it lacks it, as after a backup came back. False where it can't lie under that id, since this device has
 * something else there. What can't be read stays behind, for good only where that has failed before.
 */
export async function inheritDesign(id: string, from: string, scope: string): Promise<boolean> {
  const [key, newKey] = [designRecordKey(from, id), designRecordKey(scope, id)];
  const picture = await getDesignPicture(id, from);
  let moved: string | undefined;
  const move = () =>
    withDesignPart('readwrite', savingFailures, ['originals', key], async (transaction, original) => {
      moved = undefined;
      const summaries = transaction.objectStore('summaries');
      const documents = transaction.objectStore('documents');
      const originals = transaction.objectStore('originals');
      const [summary, file, known] = await Promise.all([summaries.get(key), documents.get(key), summaries.get(newKey)]);
      if (!summary || !readDesignRecord(summary, file) || !file) return true;
      if (!known || !isPartOf(summary, known)) {
        // What is clean lies in the cloud as well.
        if (known && known.dirty !== false && !isPartOf(known, summary)) return false;
        moved = summary.updatedAt;
        await Promise.all([summaries.put({ ...summary, key: newKey, scope }), documents.put({ ...file, key: newKey })]);
      }
      if (original && original !== damaged && !(await originals.getKey(newKey)))
        await originals.put({ ...original, key: newKey });
      await Promise.all([summaries, documents, originals].map((store) => store.delete(key)));
      return true;
    });
  const isKept = await checkDesignFile(key)
    .then(move)
    .catch((failure) => {
      if (failure instanceof DamagedDesign && noteReading(key, true)) return true;
      throw failure;
    });
  if (!moved) return isKept;
  await keepDesignPicture(id, scope, picture);
  await keepDesignPicture(id, from);
  announceChange({ key: newKey, state: moved });
  return isKept;
}
