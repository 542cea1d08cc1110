import { isDeepEqual } from '#basics';
import { orderKeyBetween } from '../../order/orderKeys';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A file in which layers that it has put elsewhere together, such as into a new frame, lie above each other as the other one has ordered them meanwhile. What
 * was taken out of a frame that is gone lies where the other one has brought that.
 */
export function withMovedInOrder(file: Records, from: Records, other: Records): Records {
  const ordered = new Map(file);
  const put = (guid: string, position: string) => {
    const record = file.get(guid);
    if (record?.parentIndex) ordered.set(guid, { ...record, parentIndex: { ...record.parentIndex, position } });
  };
  const moves = new Map<string, string[]>();
  for (const guid of file.keys()) {
    const [before, home, there] = [from, file, other].map((records) => parentOf(records.get(guid)));
    if (before === undefined || home === before || there !== before) continue;
    const way = `${before} ${home}`;
    const guids = moves.get(way);
    if (guids) guids.push(guid);
    else moves.set(way, [guid]);
  }
  for (const [way, guids] of moves) {
    const [start, end] = way.split(' ');
    const [before, mine, theirs] = [from, file, other].map((records) => inOrder(records, guids));
    const positions = mine.map((guid) => positionIn(file, guid));
    if (isDeepEqual(before, mine) && !isDeepEqual(before, theirs))
      for (const [k, guid] of theirs.entries()) put(guid, positions[k]);
    const isFreed = !file.has(start) && parentOf(from.get(start)) === end && parentOf(other.get(start)) === end;
    const place = positionIn(other, start);
    if (!isFreed || place === positionIn(from, start)) continue;
    const above = Array.from(other.keys(), (guid) =>
      parentOf(other.get(guid)) === end ? positionIn(other, guid) : '',
    );
    const next = above.filter((position) => position > place).sort()[0] ?? null;
    let last = place;
    for (const guid of inOrder(ordered, guids)) {
      put(guid, last);
      last = orderKeyBetween(last, next) ?? last;
    }
  }
  return ordered;
}

const positionIn = (records: Records, guid: string) => records.get(guid)?.parentIndex?.position ?? '';

function inOrder(records: Records, guids: readonly string[]): readonly string[] {
  return [...guids].sort((a, b) => (positionIn(records, a) < positionIn(records, b) ? -1 : 1));
}
