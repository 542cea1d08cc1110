import { inDesignStores, savingFailures } from './designDatabase';
import { removeDesign } from './designStore';

/**
 * Makes room for the work of a scope: the designs of other accounts go where the cloud has them whole, and come back from there with their users.
 * `heldInCloud` tells which of a scope's it has or had, given with their dates. Those that have the file beside them from which they were imported stay,
 * since it lies nowhere else. False when there are none.
 */
export async function letOthersGiveWay(
  scope: string,
  heldInCloud: (scope: string, dates: Record<string, string>) => Promise<readonly string[]>,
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
    const rowsHere = others.filter((row) => row.scope === other);
    const held = await heldInCloud(other, Object.fromEntries(rowsHere.map(({ id, updatedAt }) => [id, updatedAt])));
    for (const row of rowsHere) {
      if (!held.includes(row.id)) continue;
      await removeDesign(row.id, other, { ...row, dirty: false });
      hasRoom = true;
    }
  }
  return hasRoom;
}
