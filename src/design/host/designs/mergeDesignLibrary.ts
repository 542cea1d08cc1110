import { goneFromServerRecord } from '#platform';
import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import { type DesignSummary, sameDesignSummary } from './DesignDocument';
import { inDesignStores, type SummaryRow, savingFailures } from './designDatabase';
import { keepDesignPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';
import { listDesigns } from './designStore';

/**
 * Compares a scope's designs with the list that `fetchList` gets from the server, and gives both lists.
 * A newer version there is loaded only when its design gets opened. Ends with nothing once `isCurrent` no longer holds.
 */
export async function mergeDesignLibrary(
  scope: string,
  fetchList: () => Promise<{ designs: RemoteDesignInfo[] }>,
  isCurrent: () => boolean,
): Promise<{ designs: RemoteDesignInfo[]; local: DesignSummary[] } | undefined> {
  const local = await listDesigns(scope);
  if (!isCurrent()) return;
  const { designs } = await fetchList();
  if (!isCurrent()) return;
  const listed = new Map(designs.map((design) => [design.id, design]));
  const gone: string[] = [];
  await inDesignStores('readwrite', savingFailures, async (transaction) => {
    const summaries = transaction.objectStore('summaries');
    for (const { id, baseVersion } of local) {
      const remote = listed.get(id);
      if (remote?.version === baseVersion) continue;
      const key = designRecordKey(scope, id);
      const row = await summaries.get(key);
      // Whoever changed it meanwhile knew the server's version.
      if (!isCurrent() || !row || row.baseVersion !== baseVersion) continue;
      const changed = remote ? listedRow(row, remote) : goneFromServerRecord(row);
      if (changed) await summaries.put(changed);
      else {
        await Promise.all([summaries.delete(key), transaction.objectStore('documents').delete(key)]);
        gone.push(id);
      }
    }
  });
  for (const id of gone) await keepDesignPicture(id, scope);
  return { designs, local: await listDesigns(scope) };
}

/** A design's row after the server listed another version than the one last seen there. */
function listedRow(row: SummaryRow, remote: RemoteDesignInfo): SummaryRow {
  // The server has an upload from here whose answer got lost.
  if (sameDesignSummary(row, remote)) return { ...row, baseVersion: remote.version, dirty: false, conflict: false };
  // The server's data came back from a backup, and what this device has is newer or another one.
  if (remote.version < (row.baseVersion ?? 0)) return { ...row, dirty: true, conflict: true };
  if (row.dirty === false) return row;
  // It has an earlier one from here; only the edits since are missing there.
  if (row.earlierStates?.includes(remote.updatedAt)) return { ...row, baseVersion: remote.version, conflict: false };
  return { ...row, conflict: true };
}
