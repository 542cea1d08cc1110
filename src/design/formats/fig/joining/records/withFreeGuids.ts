import { type FigGuid, parseGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { recordsWithNames } from '../components/lostComponents';
import { joinRecords } from './joinRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Copies of layers get their identifiers by counting, which two devices may have done at once. */
export function withFreeGuids(own: Records, from: Records, other: Records): Records {
  const taken = [...own].flatMap(([guid, record]) => {
    // Others than counted ones are never the same by chance: the device has the layer from an earlier save of this very page.
    const theirs = from.has(guid) || parseGuid(guid).sessionID > 1 ? undefined : other.get(guid);
    // Some, such as the hidden page, are the same at both.
    return theirs && joinRecords(theirs, record, theirs, () => false).isEdited ? [guid] : [];
  });
  if (!taken.length) return own;
  const counted = [...own.keys(), ...other.keys()].map(parseGuid).filter(({ sessionID }) => sessionID <= 1);
  const first = 1 + Math.max(...counted.map(({ localID }) => localID));
  const names = new Map(taken.map((guid, k): [string, FigGuid] => [guid, { sessionID: 1, localID: first + k }]));
  return recordsWithNames(own, names);
}
