import { goneFromServerRecord } from '#platform';
import type { KnownDesign, RecognisedDesigns, RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import { type DesignSummary, sameDesignSummary } from './DesignDocument';
import { inDesignStores, type SummaryRow, savingFailures } from './designDatabase';
import { keepDesignPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';
import { mayComeFrom } from './designRecordRules';
import { listDesigns } from './designStore';
import { type CloudDesigns, takeListedUnderEdits } from './takeUnderEdits';

/**
 * Compares a scope's designs, or only the one with `onlyId`, with the list that `fetchList` gets from the server, and gives both lists.
 * Of those that the list lacks or has otherwise, `findUnknown` tells which the server has never had as they are here,
 * and which ones it went on from.
 * A newer version there is loaded only when its design gets opened, or with `cloud` once the user has gone on with an older one. Ends with nothing once
 * `isCurrent` no longer holds.
 */
export async function mergeDesignLibrary(
  scope: string,
  fetchList: () => Promise<{ designs: RemoteDesignInfo[]; cloud?: CloudDesigns }>,
  isCurrent: () => boolean,
  findUnknown: (designs: Record<string, KnownDesign>) => Promise<RecognisedDesigns> = async () => noDesigns,
  onlyId?: string,
): Promise<{ designs: RemoteDesignInfo[]; local: DesignSummary[] } | undefined> {
  const local = (await listDesigns(scope)).filter(({ id }) => !onlyId || id === onlyId);
  if (!isCurrent()) return;
  const { designs, cloud } = await fetchList();
  if (!isCurrent()) return;
  if (cloud) await takeListedUnderEdits(scope, designs, cloud);
  if (!isCurrent()) return;
  const listed = new Map(designs.map((design) => [design.id, design]));
  const replaced = local.flatMap((design): [string, KnownDesign][] => {
    const { id, baseVersion, dirty, updatedAt } = design;
    const remote = listed.get(id);
    if (remote ? !hasParted(design, remote) : baseVersion === undefined) return [];
    const version = baseVersion ?? 0;
    return [[id, { version, ...((remote || !dirty) && { updatedAt }) }]];
  });
  const { unknown, earlier, present } = replaced.length ? await findUnknown(Object.fromEntries(replaced)) : noDesigns;
  if (!isCurrent()) return;
  const gone: string[] = [];
  await inDesignStores('readwrite', savingFailures, async (transaction) => {
    const summaries = transaction.objectStore('summaries');
    for (const design of local) {
      const { id, baseVersion, dirty } = design;
      const remote = listed.get(id);
      if (remote?.version === baseVersion && !(remote && hasParted(design, remote))) continue;
      // It was sent after the list was made, and the next one has it.
      if (!remote && present.includes(id)) continue;
      const key = designRecordKey(scope, id);
      const row = await summaries.get(key);
      // Whoever changed it meanwhile knew the server's version, or hears of it from the upload.
      if (!isCurrent() || !row || row.baseVersion !== baseVersion || (row.dirty !== false && !dirty)) continue;
      const isLost = unknown.includes(id);
      const changed = remote
        ? listedRow(row, remote, { isLost, isEarlier: earlier.includes(id) && row.updatedAt === design.updatedAt })
        : isLost
          ? wentBackRow(row)
          : goneFromServerRecord(row);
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

/** Whether the server has something else than this copy and what its edits were made from. */
const hasParted = (design: DesignSummary, { updatedAt, ...remote }: RemoteDesignInfo) =>
  !sameDesignSummary(design, { updatedAt, ...remote }) &&
  (!design.dirty || design.conflict || !mayComeFrom(design, updatedAt));

const noDesigns: RecognisedDesigns = { unknown: [], earlier: [], present: [] };

/** The server's data came back from a backup that never had this design, which goes up again as a new one. */
const wentBackRow = (row: SummaryRow): SummaryRow => ({ ...row, baseVersion: undefined, dirty: true, conflict: false });

/** A design's row after the server listed another version than the one last seen there. */
function listedRow(row: SummaryRow, remote: RemoteDesignInfo, { isLost = false, isEarlier = false }): SummaryRow {
  const inStep = { ...row, baseVersion: remote.version, conflict: false };
  // The server has an upload from here whose answer got lost.
  if (sameDesignSummary(row, remote)) return { ...inStep, dirty: false };
  // It has an earlier one, perhaps since its data came back from a backup; only what came since is missing there.
  if (row.earlierStates?.includes(remote.updatedAt)) return { ...inStep, dirty: true };
  // It has had this very one, perhaps since another device brought it back. This copy gets the newer version when it is opened.
  if (isEarlier)
    return { ...row, baseVersion: Math.min(row.baseVersion ?? 0, remote.version - 1), dirty: false, conflict: false };
  // After a backup others went on from that, and may have filled the same number and later ones.
  const isOther = isLost || remote.version <= (row.baseVersion ?? 0);
  return row.dirty === false && !isOther ? row : { ...row, dirty: true, conflict: true, isGone: false };
}
