import type { NodeChange, OldStyleIds } from '../schema/FigRecords';

/**
 * Says in today's words what old files call otherwise: what an instance says in old ones has to count against what its component says in new ones.
 * The record changes in place.
 */
export function renameOldFields(record: NodeChange): void {
  if (record.type !== 'CANVAS') renameBackground(record);
  for (const [oldName, name] of styleNames) {
    const guid = record[oldName];
    if (!guid) continue;
    // Beside the new one it can be the only one that the file has.
    record[name] = { guid, ...record[name] };
    delete record[oldName];
  }
}

/** Old frames have a background in the place of fills. That of a page lies below its layers. */
function renameBackground(record: NodeChange): void {
  if (record.fillPaints) delete record.inheritFillStyleIDForBackground;
  else if (record.backgroundPaints) {
    record.fillPaints = record.backgroundPaints;
    delete record.backgroundPaints;
  }
}

/** Where two mean the same, the first counts. What a record says in today's words counts more. */
const styleNames = [
  ['inheritFillStyleIDForBackground', 'styleIdForFill'],
  ['inheritFillStyleID', 'styleIdForFill'],
  ['inheritFillStyleIDForStroke', 'styleIdForStrokeFill'],
  ['inheritTextStyleID', 'styleIdForText'],
  ['inheritEffectStyleID', 'styleIdForEffect'],
  ['inheritGridStyleID', 'styleIdForGrid'],
] as const satisfies readonly (readonly [keyof OldStyleIds, keyof NodeChange])[];
