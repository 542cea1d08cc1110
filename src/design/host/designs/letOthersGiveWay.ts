import { inDesignStores, savingFailures } from './designDatabase';
import { removeDesign } from './designStore';

/**
 * Makes room for the work of a scope: the designs of other accounts that the cloud still has go where it has them whole, and come back from there with their
 * users. Those that have the file beside them from which they were imported stay, since it lies nowhere else. False when there are none.
 */
export async function letOthersGiveWay(
  scope: string,
  isInCloud: (scope: string) => Promise<boolean>,
): Promise<boolean> {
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
  let hasRoom = false;
  for (const other of new Set(others.map((row) => row.scope))) {
    if (!(await isInCloud(other))) continue;
    for (const row of others) if (row.scope === other) await removeDesign(row.id, other, { ...row, dirty: false });
    hasRoom = true;
  }
  return hasRoom;
}
