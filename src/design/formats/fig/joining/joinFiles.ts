/*
 * Merges two changed copies of a file, record by record under each guid, with the file that both
 * were made from, and tells which layers are yet to be laid out. Control goes inwards: one step
 * readies both copies, the next chooses between a plain join and one that brings deleted
 * components back, and the innermost builds a single map that its later steps complete and then
 * check. A refused plain join is tried again with the components, so one call can go through the
 * innermost step up to four times.
 */
import type * as Fig from '../schema/FigRecords';
import { changedInstanceSizes, instanceNamesIn } from './components/changedInstanceSizes';
import { checkSlots } from './components/checkSlots';
import { createShowsAnew } from './components/createShowsAnew';
import { followingComponent } from './components/followingComponent';
import { restoreComponents, withHidden, withLostComponents } from './components/lostComponents';
import { restoreOverridden } from './components/restoreOverridden';
import { checkPlaces } from './places/checkPlaces';
import { createUnsettled, hasLostPlaces } from './places/createUnsettled';
import { emptiedFrames } from './places/emptiedFrames';
import { inSamePlaces } from './places/inSamePlaces';
import { isLaidOut } from './places/isLaidOut';
import { restoreHolders } from './places/restoreHolders';
import { checkJoinedRecords } from './records/checkJoinedRecords';
import { joinRecords } from './records/joinRecords';
import { withLostLinks, withoutLostVariables, withValuesBehindLinks } from './records/lostLinks';
import { withAllModes } from './records/withAllModes';
import { completeVariants } from './variants/completeVariants';
import { separateVariants } from './variants/separateVariants';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Files = readonly [base: Records, own: Records, other: Records];

export interface JoinedRecords {
  readonly joined: Records;
  /**
   * Guids of layers to lay out; one that is unsettled for two reasons can stand here twice.
   */
  readonly frames: readonly string[];
}

/** The records of a file with what two devices have made of it, of which the first one counts. Throws where something that was made would have no place. */
export function joinFiles([from, mine, theirs]: Files): JoinedRecords {
  const [edited, newer] = [withoutLostVariables(mine, from, theirs), withoutLostVariables(theirs, from, mine)];
  const sides = [withValuesBehindLinks(edited, from, newer), withValuesBehindLinks(newer, from, edited)] as const;
  const first = joinComponents([from, ...sides]);
  const [own, other] = sides.map((side) => withAllModes(withLostLinks(side, from, first.joined), from, first.joined));
  // Compared by identity: the second join is left out only if both sides came through as the very
  // same maps.
  return own === sides[0] && other === sides[1] ? first : joinComponents([from, own, other]);
}

/**
 * Where one has deleted components, and the other one has changed their instances or made some, the components stay for these. Where the other one has changed a
 * component, it stays for all its instances.
 */
function joinComponents(files: Files): JoinedRecords {
  const [from, ...sides] = files;
  let first: JoinedRecords | undefined;
  try {
    first = join(files, () => {});
    const { joined } = first;
    const isBack = (guid: string) => joined.has(guid) && sides.some((side) => !side.has(guid));
    // A component of the base that one side lacks but the join still has, for instance because the
    // other side changed it, calls for the fuller join.
    if (![...from].some(([guid, { type }]) => type === 'SYMBOL' && isBack(guid))) return first;
    return joinWithComponents(files);
  } catch (refusal) {
    // The plain join had worked and only the fuller one failed, so the plain result stands.
    if (first) return first;
    try {
      return joinWithComponents(files);
    } catch {
      // When both ways fail, the caller hears why the plain join did.
      throw refusal;
    }
  }
}

function joinWithComponents([from, ...sides]: Files): JoinedRecords {
  const [own, other] = sides.map((side) => withLostComponents(side, from));
  // Handed over empty and read only after the join has run its callback.
  const lost = new Set<string>();
  const { joined, frames } = join([from, own, other], (records) => restoreComponents(records, sides, lost));
  return { joined: withHidden(joined, lost), frames };
}

function join(all: Files, complete: (joined: Map<string, Fig.NodeChange>) => void): JoinedRecords {
  const [placedBefore, ...placed] = inSamePlaces(all);
  // If one side groups a layer in G and the other moves it into frame F, F wins; G, new and now
  // empty, is dropped unless it draws something. As `placed` lacks the base, its index k belongs
  // to `all[k + 1]`.
  const emptied = placed.map((records, k) => emptiedFrames(all[0], all[k + 1], records));
  const versions = placed.map((records, k) => without(records, emptied[k]));
  const files: Files = [all[0], without(all[1], emptied[0]), without(all[2], emptied[1])];
  const instanceNames = instanceNamesIn(versions);
  const [showsMineAnew, showsTheirsAnew] = [files[1], files[2]].map((file) => createShowsAnew(files[0], file));
  const unsettled = createUnsettled(files);
  const joined = new Map<string, Fig.NodeChange>();
  // What both sides have deleted is in neither version, so it is not visited and stays out.
  for (const guid of new Set(versions.toReversed().flatMap((records) => [...records.keys()]))) {
    const known = [placedBefore, ...versions].map((records) => records.get(guid));
    const [before, mine, theirs] = known;
    const start =
      mine && theirs
        ? before
        : followingComponent([before, placedBefore], mine ? [mine, versions[0]] : [theirs, versions[1]]);
    const result = joinRecords(
      start,
      mine,
      theirs,
      () => isLaidOut(files, guid),
      (isOwn) => !(isOwn ? showsTheirsAnew(before, mine) : showsMineAnew(before, theirs)),
    );
    // Comes before the check for a missing record, since a deletion also unsettles the parent that
    // held the layer.
    unsettled.note(guid, known, result);
    const { record, isEdited, isNewer } = result;
    if (!record) continue;
    const edits = [isEdited && mine, isNewer && theirs].flatMap((version) => version || []);
    const sizes = hasLostPlaces(known, record) ? changedInstanceSizes(before, edits, instanceNames) : [];
    joined.set(guid, sizes.length ? { ...record, derivedSymbolData: sizes } : record);
  }
  unsettled.add(restoreOverridden(joined, placedBefore, versions));
  restoreHolders(joined, placedBefore, versions);
  // Has to precede `checkPlaces`, which throws for an instance whose component is not in the map.
  complete(joined);
  completeVariants(joined, versions);
  separateVariants(joined, placedBefore, versions);
  checkPlaces(joined, versions);
  checkSlots(files, joined);
  checkJoinedRecords(files, joined);
  return { joined, frames: unsettled.layersIn(joined) };
}

function without(records: Records, guids: ReadonlySet<string>): Records {
  return guids.size ? new Map([...records].filter(([guid]) => !guids.has(guid))) : records;
}
