import type { DesignDocument } from './DesignDocument';
import { inDesignStores, savingFailures } from './designDatabase';
import { designRecordKey } from './designRecordKey';

/**
 * Ends the conflict of a design that lives on in a copy, unless it was changed since: it gives way to whatever the server has, or goes if that has
 * none. The file that it was imported from lies nowhere else, and goes over to the copy.
 */
export async function giveUpDesign(copied: DesignDocument, scope: string, copyId: string): Promise<void> {
  const [key, copyKey] = [copied.id, copyId].map((id) => designRecordKey(scope, id));
  await inDesignStores('readwrite', savingFailures, async (transaction) => {
    const summaries = transaction.objectStore('summaries');
    const originals = transaction.objectStore('originals');
    const [row, copy, original] = await Promise.all([summaries.get(key), summaries.get(copyKey), originals.get(key)]);
    if (!row || !copy || row.updatedAt !== copied.updatedAt) return;
    await summaries.put({ ...row, baseVersion: 0, dirty: false, conflict: false, hasOriginal: false });
    if (!original) return;
    await summaries.put({ ...copy, hasOriginal: true });
    await originals.put({ key: copyKey, document: { ...original.document, id: copyId } });
    await originals.delete(key);
  });
}
