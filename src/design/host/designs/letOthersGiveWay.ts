import { inDesignStores, savingFailures } from './designDatabase';
import { removeDesign } from './designStore';

/**
 * Makes room for the work of a scope: the designs of other accounts go that the cloud has whole, and come back from there with their users. Those that
 * have the file beside them from which they were imported stay, since it lies nowhere else. False when there are none.
 */
export async function letOthersGiveWay(scope: string): Promise<boolean> {
  const rows = await inDesignStores('readonly', savingFailures, (transaction) =>
    transaction.objectStore('summaries').getAll(),
  );
  const others = rows.filter(
    (row) =>
      ![scope, 'guest'].includes(row.scope) &&
      row.dirty === false &&
      (row.baseVersion ?? 0) > 0 &&
      !row.conflict &&
      !row.hasOriginal,
  );
  for (const row of others) await removeDesign(row.id, row.scope, { ...row, dirty: false });
  return others.length > 0;
}
