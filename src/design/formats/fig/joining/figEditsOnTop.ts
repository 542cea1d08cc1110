import { isDeepEqual } from '#basics';
import { checkFigFile } from '../container/checkFigFile';
import { compressFigDataSync } from '../container/compressFigDataSync';
import { imageFolder, openFigArchive } from '../container/openFigArchive';
import { type FigGuid, guidToString, parseGuid } from '../identifiers/figGuid';
import { unwrapFigBlobs, wrapFigBlobs } from '../reading/source/wrapFigBlobs';
import { mergedConsumptionEntries } from '../reading/variableBindings';
import { FigMessageWriter } from '../schema/FigMessageWriter';
import type * as Fig from '../schema/FigRecords';
import { WriteSchema } from '../schema/WriteSchema';
import { rehashImageRefs } from '../writing/document/rehashImageRefs';
import { arrangesAnew } from './arrangesAnew';
import { asIfMadeBefore } from './asIfMadeBefore';
import { changedInstanceSizes, instanceNamesIn } from './changedInstanceSizes';
import { checkJoinedRecords } from './checkJoinedRecords';
import { completeVariants } from './completeVariants';
import { createShowsAnew } from './createShowsAnew';
import type { DesignEdits } from './designEditsSince';
import { emptiedFrames } from './emptiedFrames';
import { followingComponent } from './followingComponent';
import { inSameComponents } from './inSameComponents';
import { inSameHolders } from './inSameHolders';
import { inSameOrder, withHoldersInOrder, withRoomBelow } from './inSameOrder';
import { inSamePlaces, isGroup, parentOf } from './inSamePlaces';
import { isLaidOut } from './isLaidOut';
import { joinRecords, withoutLayout, withoutOrder } from './joinRecords';
import { restoreComponents, withHidden, withLostComponents, withNames } from './lostComponents';
import { withLostLinks, withoutLostVariables, withValuesBehindLinks } from './lostLinks';
import { restoreOverridden } from './restoreOverridden';
import { isSaidAnew, savedAnew } from './savedAnew';
import { separateVariants } from './separateVariants';
import { withFreeNumbers } from './withFreeNumbers';
import { withMovedInOrder } from './withMovedInOrder';

export interface JoinedFile {
  readonly bytes: Uint8Array;
  /** Identifiers of what has yet to be laid out: groups and frames with auto layout in which both have changed something, and instances of other components. */
  readonly frames: readonly string[];
}

/**
 * `newer` with the edits that made `edited` of `base`, for somebody who went on at one device before it had what they did at another. Records are
 * compared, and those that both have changed field by field; of the same field the edit counts. Throws where something that was made would have no
 * place.
 */
export function figEditsOnTop(base: Uint8Array, edited: Uint8Array, newer: Uint8Array): JoinedFile {
  const [opened, own, other] = [base, edited, newer].map(openFile);
  const from = isSaidAnew(opened.records, own.records, other.records) ? openFile(savedAnew(base)) : opened;
  const edits = [withFreeGuids, inSameHolders, withFreeNumbers].reduce(
    (records, prepare) => prepare(records, from.records, other.records),
    own.records,
  );
  const start = withRoomBelow(from.records, [edits, other.records]);
  const [mine, theirs] = [edits, other.records].map((records) => inSameOrder(start, records));
  const inOrder = (file: Records, elsewhere: Records) =>
    withMovedInOrder(withHoldersInOrder(file, start, elsewhere), start, elsewhere);
  const sides = [inOrder(mine, theirs), inOrder(theirs, mine)] as const;
  const { joined, frames } = joinFiles(inSameComponents(asIfMadeBefore([start, ...sides])));
  return { bytes: writeFile([...joined.values()], other.archive, own.archive), frames };
}

type Files = readonly [base: Records, own: Records, other: Records];

interface JoinedRecords {
  readonly joined: Records;
  readonly frames: readonly string[];
}

function joinFiles([from, mine, theirs]: Files): JoinedRecords {
  const [edited, newer] = [withoutLostVariables(mine, from, theirs), withoutLostVariables(theirs, from, mine)];
  const sides = [withValuesBehindLinks(edited, from, newer), withValuesBehindLinks(newer, from, edited)] as const;
  const first = joinComponents([from, ...sides]);
  const [own, other] = sides.map((side) => withLostLinks(side, from, first.joined));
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
    if (![...from].some(([guid, { type }]) => type === 'SYMBOL' && isBack(guid))) return first;
    return joinWithComponents(files);
  } catch (refusal) {
    if (first) return first;
    try {
      return joinWithComponents(files);
    } catch {
      throw refusal;
    }
  }
}

function joinWithComponents([from, ...sides]: Files): JoinedRecords {
  const [own, other] = sides.map((side) => withLostComponents(side, from));
  const lost = new Set<string>();
  const { joined, frames } = join([from, own, other], (records) => restoreComponents(records, sides, lost));
  return { joined: withHidden(joined, lost), frames };
}

function join(all: Files, complete: (joined: Map<string, Fig.NodeChange>) => void): JoinedRecords {
  const [placedBefore, ...placed] = inSamePlaces(all);
  const emptied = placed.map((records, k) => emptiedFrames(all[0], all[k + 1], records));
  const versions = placed.map((records, k) => without(records, emptied[k]));
  const files: Files = [all[0], without(all[1], emptied[0]), without(all[2], emptied[1])];
  const instanceNames = instanceNamesIn(versions);
  const joined = new Map<string, Fig.NodeChange>();
  const [editedIn, newerIn] = [new Set<string>(), new Set<string>()];
  const unsettled: string[] = [];
  const [mineSays, theirsSays] = [files[1], files[2]].map((file) => saysOtherValues(files[0], file));
  const [showsMineAnew, showsTheirsAnew] = [files[1], files[2]].map((file) => createShowsAnew(files[0], file));
  for (const guid of new Set(versions.toReversed().flatMap((records) => [...records.keys()]))) {
    const known = [placedBefore, ...versions].map((records) => records.get(guid));
    const [before, mine, theirs] = known;
    const start =
      mine && theirs
        ? before
        : followingComponent([before, placedBefore], mine ? [mine, versions[0]] : [theirs, versions[1]]);
    const { record, isEdited, isNewer } = joinRecords(
      start,
      mine,
      theirs,
      () => isLaidOut(files, guid),
      (isOwn) => !(isOwn ? showsTheirsAnew(before, mine) : showsMineAnew(before, theirs)),
    );
    const hasLostPlaces = record && !record.derivedSymbolData && known.some((version) => version?.derivedSymbolData);
    const edits = [isEdited && mine, isNewer && theirs].flatMap((version) => version || []);
    const derivedSymbolData = hasLostPlaces ? changedInstanceSizes(before, edits, instanceNames) : [];
    if (record) joined.set(guid, derivedSymbolData.length ? { ...record, derivedSymbolData } : record);
    // Nobody has laid it out with what its variables say by now.
    const isOutdated = mineSays ? theirsSays || isNewer : theirsSays && isEdited;
    // The size that it has follows from what only one of them has made of its letters.
    const hasOtherLetters =
      record?.type === 'TEXT' && ![mine, theirs].some((each) => isDeepEqual(each?.size, before?.size));
    if (hasLostPlaces || hasOtherLetters || (isOutdated && record && mergedConsumptionEntries(record).length))
      unsettled.push(guid);
    if (arrangesAnew(before, mine)) editedIn.add(guid);
    if (arrangesAnew(before, theirs)) newerIn.add(guid);
    for (const home of known.map(parentOf)) {
      if (home === undefined) continue;
      if (isEdited) editedIn.add(home);
      if (isNewer) newerIn.add(home);
    }
  }
  unsettled.push(...restoreOverridden(joined, placedBefore, versions));
  restoreParents(joined, versions);
  restoreContents(joined, placedBefore, versions);
  removeEmptied(joined, placedBefore, versions);
  complete(joined);
  completeVariants(joined, versions);
  separateVariants(joined, placedBefore, versions);
  checkPlaces(joined, versions);
  checkJoinedRecords(files, joined);
  const arranges = (guid: string) => {
    const record = joined.get(guid);
    return isGroup(record) || !['NONE', undefined].includes(record?.stackMode);
  };
  return { joined, frames: [...[...editedIn].filter((guid) => newerIn.has(guid) && arranges(guid)), ...unsettled] };
}

function without(records: Records, guids: ReadonlySet<string>): Records {
  return guids.size ? new Map([...records].filter(([guid]) => !guids.has(guid))) : records;
}

/** Whether the variables of a file say anything else to layers than before. */
function saysOtherValues(from: Records, file: Records): boolean {
  const saidBy = ({ variableDataValues, variableModeBySetMap, variableSetModes }: Fig.NodeChange) => [
    variableDataValues,
    variableModeBySetMap,
    variableSetModes,
  ];
  return [...file].some(([guid, record]) => {
    const before = from.get(guid);
    return before !== undefined && !isDeepEqual(saidBy(before), saidBy(record));
  });
}

/** A file with what was done to its design since. */
export function figWithEdits(file: Uint8Array, { before, after }: DesignEdits): Uint8Array {
  const [known, former, own] = [file, before, after].map(openFile);
  const records = new Map(known.records);
  for (const guid of former.records.keys()) if (!own.records.has(guid)) records.delete(guid);
  for (const [guid, record] of own.records) records.set(guid, record);
  return writeFile([...records.values()], known.archive, own.archive);
}

type Archive = ReturnType<typeof openFigArchive>;
type Records = ReadonlyMap<string, Fig.NodeChange>;

function openFile(bytes: Uint8Array): { archive: Archive; records: Records } {
  const archive = openFigArchive(bytes, undefined, checkFigFile(bytes));
  const records = archive.nodeChanges.flatMap((record): [string, Fig.NodeChange][] =>
    record.guid ? [[guidToString(record.guid), wrapFigBlobs(record, archive.blobs)]] : [],
  );
  return { archive, records: new Map(records) };
}

/** With the schema that `archive` has, and those of the pictures of both that the records still show: with others it could become too large to open. */
function writeFile(records: readonly Fig.NodeChange[], archive: Archive, other: Archive): Uint8Array {
  const pictures = new Map([...other.images, ...archive.images]);
  const names = rehashImageRefs(records, pictures);
  const writer = new FigMessageWriter(new WriteSchema(archive.figSchemaDeflated));
  const blobs: Uint8Array[] = [];
  const numbers = new Map<Uint8Array, number>();
  for (const record of records) writer.add(unwrapFigBlobs(record, blobs, numbers));
  const { thumbnailPNG, metaJSON, figKiwiVersion } = archive;
  return compressFigDataSync({
    ...writer.finish(
      { type: 'NODE_CHANGES', sessionID: 0, ackID: 0 },
      blobs.length ? { blobs: blobs.map((bytes) => ({ bytes })) } : {},
    ),
    thumbnailPNG: thumbnailPNG ?? new Uint8Array(),
    metaJSON: metaJSON ?? '{}',
    images: [...pictures].flatMap(([name, data]) => {
      const hash = names.get(name);
      return hash === undefined ? [] : [{ name: imageFolder + hash, data }];
    }),
    figKiwiVersion,
  });
}

/** Copies of layers get their identifiers by counting, which two devices may have done at once. */
function withFreeGuids(own: Records, from: Records, other: Records): Records {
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
  return new Map(
    Array.from(own, ([guid, record]) => {
      const name = names.get(guid);
      return [name ? guidToString(name) : guid, withNames(record, names)];
    }),
  );
}

/** Whoever changes or adds a layer keeps what it lies in, though that was deleted elsewhere. */
function restoreParents(joined: Map<string, Fig.NodeChange>, versions: readonly Records[]): void {
  for (const record of joined.values())
    for (const guid of [parentOf(record), holderOf(record)]) {
      if (!guid || joined.has(guid)) continue;
      const parent = versions.map((records) => records.get(guid)).find(Boolean);
      // The loop comes to it, too.
      if (parent) joined.set(guid, parent);
    }
}

/** What a layer lies in, or the collection of a variable. */
function holderOf(record: Fig.NodeChange | undefined): string | undefined {
  const { guid } = record?.variableSetID ?? {};
  return guid ? guidToString(guid) : parentOf(record);
}

/** What was deleted elsewhere and stays still has in it what was deleted with it. */
function restoreContents(joined: Map<string, Fig.NodeChange>, before: Records, versions: readonly Records[]): void {
  for (const [kept, elsewhere] of [versions, versions.toReversed()]) {
    const isBack = (guid: string): boolean => {
      const home = holderOf(kept.get(guid));
      // The hidden page is only there for what lies on it, which it says nothing of.
      if (home === undefined || kept.get(home)?.internalOnly) return false;
      return before.has(home) && !elsewhere.has(home) && (joined.has(home) || isBack(home));
    };
    const contents = [...kept].filter(([guid]) => !joined.has(guid) && isBack(guid));
    for (const [guid, record] of contents) joined.set(guid, record);
  }
}

/** A group that one device has dissolved while another one moved it holds nothing any more. */
function removeEmptied(joined: Map<string, Fig.NodeChange>, before: Records, versions: readonly Records[]): void {
  const holders = new Set(Array.from(joined.values(), parentOf));
  const said = (record: Fig.NodeChange | undefined) => record && withoutLayout(withoutOrder(record));
  for (const [guid, record] of joined) {
    const isDissolved = isGroup(record) && !holders.has(guid) && versions.some((records) => !records.has(guid));
    if (isDissolved && isDeepEqual(said(record), said(before.get(guid)))) joined.delete(guid);
  }
}

/** Refuses what would vanish: new instances of a component that was deleted elsewhere, and layers that were moved into each other. */
function checkPlaces(joined: Records, versions: readonly Records[]): void {
  const placed = new Set<string>();
  for (const [guid, { symbolData }] of joined) {
    const component = symbolData?.symbolID && guidToString(symbolData.symbolID);
    if (component && !joined.has(component) && versions.some((records) => records.has(component)))
      throw new Error('An instance lacks the component that it shows');
    const way = new Set<string>();
    for (let at: string | undefined = guid; at && !placed.has(at); at = parentOf(joined.get(at))) {
      if (way.has(at)) throw new Error('Layers lie in each other');
      way.add(at);
    }
    for (const each of way) placed.add(each);
  }
}
