import { generateId } from '#basics';
import { announceChange, damaged } from '#platform';
import { checkDesignFile, readDesignRecord, savingFailures, withDesignPart } from './designDatabase';
import { getDesignPicture, keepDesignPicture, saveWithPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';

/**
 * Moves a design to another scope, with its picture and the file that it came from, and gives its new id: the other scope
 * may have had this one before and deleted it. Gives nothing for a design that isn't there any more.
 */
export async function moveDesign(id: string, from: string, to: string): Promise<string | undefined> {
  const newId = generateId();
  const [key, newKey] = [designRecordKey(from, id), designRecordKey(to, newId)];
  await checkDesignFile(key);
  const picture = await getDesignPicture(id, from);
  const move = () =>
    withDesignPart('readwrite', savingFailures, ['originals', key], async (transaction, foundOriginal) => {
      const summaries = transaction.objectStore('summaries');
      const documents = transaction.objectStore('documents');
      const originals = transaction.objectStore('originals');
      const [summary, file] = await Promise.all([summaries.get(key), documents.get(key)]);
      const original = foundOriginal === damaged ? undefined : foundOriginal;
      if (!summary || !readDesignRecord(summary, file)) return;
      const { title, createdAt, updatedAt, byteLength } = summary;
      const description = { id: newId, title, createdAt, updatedAt, byteLength };
      await Promise.all([
        summaries.put({ ...description, hasOriginal: original !== undefined, key: newKey, scope: to, dirty: true }),
        file && documents.put({ ...file, key: newKey }),
        original && originals.put({ key: newKey, document: { ...original.document, id: newId } }),
        ...[summaries, documents, originals].map((store) => store.delete(key)),
      ]);
      return updatedAt;
    });
  const moved = await saveWithPicture(newId, to, picture, move);
  await keepDesignPicture(...(moved ? ([id, from] as const) : ([newId, to] as const)));
  if (!moved) return;
  announceChange({ key, state: undefined });
  announceChange({ key: newKey, state: moved });
  return newId;
}
