import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Where auto layout has moved a layer that somebody else has put into another frame meanwhile, the file has it in its former place: that move says nothing of
 * the place in that frame. Answers with the same file where there are none.
 */
export function withoutArrangedPlaces(file: Records, from: Records, other: Records): Records {
  const placed = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    const { transform, parentIndex } = from.get(guid) ?? {};
    const [before, home, there] = [from, file, other].map((records) => parentOf(records.get(guid)));
    const isArranged = (file.get(home ?? '')?.stackMode ?? 'NONE') !== 'NONE' && record.stackPositioning !== 'ABSOLUTE';
    const isMoved = transform && parentIndex && !isDeepEqual(transform, record.transform);
    return isMoved && isArranged && home === before && there !== undefined && there !== home
      ? [[guid, { ...record, transform }]]
      : [];
  });
  return placed.length ? new Map([...file, ...placed]) : file;
}
