import { guidToString } from '../identifiers/figGuid';
import { assignOrderKeys } from '../order/assignOrderKeys';
import { buildSourceIndex } from '../records/SourceIndex';
import type * as Fig from '../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A file whose layers have the order keys that they had in the one that it was made from, but for those that were moved. Saving can give new keys to all
 * that lies beside these, which then fit no other file's.
 */
export function inSameOrder(from: Records, file: Records): Records {
  const ordered = new Map(file);
  for (const [home, layers] of buildSourceIndex([...file.values()]).children) {
    const guids = layers.map(({ guid }) => (guid ? guidToString(guid) : ''));
    const known = guids.map((guid) => {
      const before = from.get(guid);
      return parentOf(before) === home ? before?.parentIndex?.position : undefined;
    });
    if (layers.every(({ parentIndex }, k) => !known[k] || known[k] === parentIndex?.position)) continue;
    const keys = assignOrderKeys(known);
    for (const [k, { parentIndex, ...record }] of layers.entries())
      if (parentIndex) ordered.set(guids[k], { ...record, parentIndex: { ...parentIndex, position: keys[k] } });
  }
  return ordered;
}
