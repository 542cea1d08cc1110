import { damaged } from '#platform';
import type { DesignDocument } from './DesignDocument';
import { savingFailures, withDesignPart } from './designDatabase';
import { designRecordKey } from './designRecordKey';

/**
 * Ends the conflict of a design that lives on in a copy, unless it was changed since: it gives way to whatever the server has, or goes if that has
 * none. The file that it was imported from lies nowhere else, and goes over to the copy.
 */
export async function giveUpDesign(copied: DesignDocument, scope: string, copyId: string): Promise<void> {
  const [key, copyKey] = [copied.id, copyId].map((id) => designRecordKey(scope, id));
  await withDesignPart('readwrite', savingFailures, ['originals', key], async (transaction, original) => {
    const summaries = transaction.objectStore('summaries');
    const originals = transaction.objectStore('originals');
    const [row, copy] = await Promise.all([summaries.get(key), summaries.get(copyKey)]);
    if (!row || !copy || row.updatedAt !== copied.updatedAt) return;
    await summaries.put({ ...row, baseVersion: 0, dirty: false, conflict: false, hasOriginal: false });
    if (!original || original === damaged) return;
    await summaries.put({ ...copy, hasOriginal: true });
    await originals.put({ key: copyKey, document: { ...original.document, id: copyId } });
    await originals.delete(key);
  });
}
