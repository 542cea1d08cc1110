import type * as Fig from '../schema/FigRecords';
import { inDetached } from './components/inDetached';
import { inNewSets } from './components/inNewSets';
import { withNewDefaults } from './components/withNewDefaults';
import { withOwnPlaces } from './components/withOwnPlaces';
import { withFreedAlong } from './places/withFreedAlong';
import { withoutArrangedPlaces } from './places/withoutArrangedPlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Files = readonly [from: Records, own: Records, other: Records];

/** Where one device has worked on what another one has put into something new meanwhile, its file says it as if that had been there before. */
export function asIfMadeBefore([from, mine, theirs]: Files): Files {
  let [start, own, other] = [from, mine, theirs];
  for (const place of [inNewSets, inDetached]) {
    [start, own] = place(start, own, other);
    [start, other] = place(start, other, own);
  }
  const settled = (file: Records, elsewhere: Records) =>
    [withNewDefaults, withOwnPlaces, withFreedAlong, withoutArrangedPlaces].reduce(
      (records, settle) => settle(records, start, elsewhere),
      file,
    );
  return [start, settled(own, other), settled(other, own)];
}
