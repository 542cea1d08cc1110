import { guidToString } from '../../identifiers/figGuid';
import { assignOrderKeys } from '../../order/assignOrderKeys';
import { hasOrderKeyBetween } from '../../order/orderKeys';
import { buildSourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';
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

/** A file in which what was made around layers, such as a group, lies where these were brought in the other one. */
export function withHoldersInOrder(file: Records, from: Records, other: Records): Records {
  const ordered = new Map(file);
  for (const [home, layers] of buildSourceIndex([...file.values()]).children) {
    const holder = file.get(home);
    if (!holder?.parentIndex || from.has(home)) continue;
    const guids = layers.map(({ guid }) => (guid ? guidToString(guid) : ''));
    const highest = guids.findLast((guid) => parentOf(from.get(guid)) === parentOf(holder)) ?? '';
    const [before, now] = [from, other].map((records) => records.get(highest));
    const position = now?.parentIndex?.position;
    if (position !== undefined && position !== before?.parentIndex?.position && parentOf(now) === parentOf(before))
      ordered.set(home, { ...holder, parentIndex: { ...holder.parentIndex, position } });
  }
  return ordered;
}

/**
 * The file that `versions` were made from, with room for what came below the lowest layers. Nothing fits below the first of all keys, so that a layer that had it
 * would seem to have been brought above all others.
 */
export function withRoomBelow(from: Records, versions: readonly Records[]): Records {
  const [before, ...now] = [from, ...versions].map(lowestLayers);
  const crowded = new Set(
    [...before].flatMap(([home, lowest]) => {
      const isLowest = now.every((layers) => (layers.get(home) ?? lowest) === lowest);
      return isLowest || hasOrderKeyBetween(null, from.get(lowest)?.parentIndex?.position ?? null) ? [] : [home];
    }),
  );
  if (!crowded.size) return from;
  return new Map(
    Array.from(from, ([guid, { parentIndex, ...record }]): [string, Fig.NodeChange] => {
      if (!parentIndex) return [guid, record];
      const { position = '' } = parentIndex;
      const isCrowded = crowded.has(guidToString(parentIndex.guid));
      return [guid, { ...record, parentIndex: isCrowded ? { ...parentIndex, position: `O${position}` } : parentIndex }];
    }),
  );
}

function lowestLayers(records: Records): ReadonlyMap<string, string> {
  const lists = [...buildSourceIndex([...records.values()]).children];
  return new Map(lists.flatMap(([home, [{ guid }]]) => (guid ? [[home, guidToString(guid)]] : [])));
}
