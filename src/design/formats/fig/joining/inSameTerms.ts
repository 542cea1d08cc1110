import type * as Fig from '../schema/FigRecords';
import { asIfMadeBefore } from './asIfMadeBefore';
import { inSameComponents } from './components/inSameComponents';
import { inSameHolders } from './places/inSameHolders';
import { inSameOrder, withHoldersInOrder, withRoomBelow } from './places/inSameOrder';
import { withMovedInOrder } from './places/withMovedInOrder';
import { withFreeGuids } from './records/withFreeGuids';
import { withFreeNumbers } from './variants/withFreeNumbers';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A file and the two that were made from it, as if each device had known of what the other one has made and swapped. Then each difference between two records
 * of the same name is something that somebody did to them.
 */
export function inSameTerms(
  from: Records,
  own: Records,
  other: Records,
): readonly [from: Records, own: Records, other: Records] {
  const edits = [withFreeGuids, inSameHolders, withFreeNumbers].reduce((file, name) => name(file, from, other), own);
  const start = withRoomBelow(from, [edits, other]);
  const [mine, theirs] = [edits, other].map((file) => inSameOrder(start, file));
  const inOrder = (file: Records, elsewhere: Records) =>
    withMovedInOrder(withHoldersInOrder(file, start, elsewhere), start, elsewhere);
  return inSameComponents(asIfMadeBefore([start, inOrder(mine, theirs), inOrder(theirs, mine)]));
}
