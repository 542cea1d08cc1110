import { invertAffine } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { parentOf, within } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * What a file has taken out of a group or frame that it has dissolved goes along with that where the other one has put it somewhere else, such as into a new
 * frame. That says nothing more of the group itself. Answers with the same file where there is none.
 */
export function withFreedAlong(file: Records, from: Records, other: Records): Records {
  const placed = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    const before = from.get(guid);
    if (isMoved(before, record) && isDissolved(guid, from, other)) {
      const { parentIndex, transform } = before ?? {};
      return [[guid, { ...record, ...(parentIndex && { parentIndex }), ...(transform && { transform }) }]];
    }
    const holder = parentOf(before) ?? '';
    const [home, there] = [from, other].map((records) => records.get(holder));
    const isFreed = !file.has(holder) && parentOf(record) === parentOf(home);
    if (!isFreed || !there?.parentIndex || !isMoved(home, there)) return [];
    const { guid: frame, position } = there.parentIndex;
    const inHolder = record.transform && home?.transform && within(invertAffine(home.transform), record.transform);
    const parentIndex = { guid: frame, position: `${position}${record.parentIndex?.position}` };
    return [[guid, { ...record, parentIndex, ...(inHolder && { transform: within(there.transform, inHolder) }) }]];
  });
  return placed.length ? new Map([...file, ...placed]) : file;
}

const isMoved = (before: Fig.NodeChange | undefined, now: Fig.NodeChange) =>
  before !== undefined && parentOf(now) !== parentOf(before);

/** Whether a file no longer has a layer, and what it held in its place. */
function isDissolved(guid: string, from: Records, file: Records): boolean {
  if (file.has(guid)) return false;
  const home = parentOf(from.get(guid));
  return [...from].some(([each, record]) => parentOf(record) === guid && parentOf(file.get(each)) === home);
}
