/*
 * How two versions of a file become one, in this order. The rules in `inSameTerms` have the three files speak of the same things, so that each
 * difference is an edit:
 * - `savedAnew`: the first save of a file words all its records anew.
 * - `withFreeGuids`, `inSameHolders`, `withFreeNumbers`: both devices gave new things the same name, or made the same group or set.
 * - `inSameOrder`, `withHoldersInOrder`, `withMovedInOrder`: saving gives other order keys, also beside what was moved or grouped.
 * - `inNewSets`, `inDetached`: one has made a set or a frame of what the other one has changed.
 * - `withNewDefaults`, `withFreedAlong`, `withoutArrangedPlaces`: new properties, dissolved groups and auto layout say what was there before.
 * - `withOwnPlaces`: a new instance is locked only if its component was that where it was made.
 * - `inSameComponents`: one has swapped the component of an instance in which the other one has changed layers.
 * Then `joinFiles` joins record by record (`joinRecords`), between rules for what records have to do with each other:
 * - `withoutLostVariables`, `withValuesBehindLinks`, `withLostLinks`, `withAllModes`: what was deleted and is shared leaves all layers, or stays
 *   with all that it gives them.
 * - `inSamePlaces`, `emptiedFrames`, `followingComponent`: places count from the same groups, and sizes from the same component.
 * - `restoreOverridden`, `restoreHolders`, `withLostComponents`: what was deleted is back where the other one has worked in it.
 * - `completeVariants`, `separateVariants`: new variants have all properties, and lie beside each other.
 * `checkPlaces`, `checkSlots` and `checkJoinedRecords` refuse what would lack something, which then stays two versions; `layOutJoined` lays out
 * the rest. A new rule isn’t the way: it would have to agree with all of these, while two versions lose nothing.
 */

import { checkFigFile } from '../container/checkFigFile';
import { compressFigDataSync } from '../container/compressFigDataSync';
import { imageFolder, openFigArchive } from '../container/openFigArchive';
import { guidToString } from '../identifiers/figGuid';
import { unwrapFigBlobs, wrapFigBlobs } from '../reading/source/wrapFigBlobs';
import { FigMessageWriter } from '../schema/FigMessageWriter';
import type * as Fig from '../schema/FigRecords';
import { WriteSchema } from '../schema/WriteSchema';
import { rehashImageRefs } from '../writing/document/rehashImageRefs';
import type { DesignEdits } from './designEditsSince';
import { inSameTerms } from './inSameTerms';
import { joinFiles } from './joinFiles';
import { isSaidAnew, savedAnew } from './savedAnew';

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
  const { joined, frames } = joinFiles(inSameTerms(from.records, own.records, other.records));
  return { bytes: writeFile([...joined.values()], other.archive, own.archive), frames };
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
