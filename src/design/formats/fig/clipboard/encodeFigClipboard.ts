/*
 * Turns a scene graph into clipboard HTML. The graph first gets its lost components, page modes
 * and variable keys, and is then written as records with what was copied in front. Image
 * references and picture blobs are settled on those records in place, so the message can be
 * encoded only after that. The result is packed with its schema and wrapped in a page whose
 * metadata repeats the message's file key and paste id.
 */
import { deflateSync } from 'fflate';
import { bytesToHex, randomInt32, restoreLostComponents, type SceneGraph } from '#design/scene';
import { writeFigKiwiContainer } from '../container/figKiwiStream';
import { guidToString } from '../identifiers/figGuid';
import { parentIdOf } from '../records/SourceIndex';
import { visitRecord } from '../records/visitRecord';
import { encodeFigMessage } from '../schema/encodeFigMessage';
import type * as Fig from '../schema/FigRecords';
import { getFigCodec, initFigCodec } from '../schema/figCodec';
import { encodeBuiltinSchema } from '../schema/figSchema';
import { rehashImageRefs } from '../writing/document/rehashImageRefs';
import { type FigWriteOptions, prepareFigWrite, writeFigRecords } from '../writing/document/writeFigRecords';
import { type ClipboardMeta, writeClipboardPage } from './clipboardPage';
import { withPageModes } from './pageModes';
import { withVariableKeys } from './withVariableKeys';

/** A copied piece of a design, which is a little design itself, as the HTML by which other design programs paste it. */
export async function encodeFigClipboard(
  copied: SceneGraph,
  { sizing = [], ...options }: FigWriteOptions & Pick<ClipboardMeta, 'sizing'> = {},
): Promise<string> {
  await initFigCodec();
  const design = withPageModes(restoreLostComponents(copied, { alsoEmpty: true }));
  const state = prepareFigWrite(withVariableKeys(design), options);
  const nodeChanges = copiedFirst([...writeFigRecords(state)]);
  const { images: pictures } = state.context.graph;
  // The pictures are stored under their old names, while attachImages looks them up by the hash in
  // the records, so this map goes from new hash to bytes.
  const images = new Map([...rehashImageRefs(nodeChanges, pictures)].map(([old, hash]) => [hash, pictures.get(old)]));
  // A list of its own, since attachImages appends pictures to it and the writer's list should not
  // grow.
  const blobs = [...state.context.blobs];
  attachImages(nodeChanges, images, blobs);
  const pasteID = randomInt32();
  const message: Fig.Message = {
    type: 'NODE_CHANGES',
    sessionID: 0,
    ackID: 0,
    pasteID,
    pasteFileKey: fileKey,
    nodeChanges,
    blobs: blobs.map((bytes) => ({ bytes })),
  };
  const document = writeFigKiwiContainer(deflateSync(encodeBuiltinSchema()), encodeFigMessage(getFigCodec(), message));
  return writeClipboardPage({ design: document, meta: { fileKey, pasteID, dataType: 'scene', sizing } });
}

const fileKey = 'quirefield';

/** What was copied, and then the hidden page with what that leans on, unless it needs nothing. */
function copiedFirst(records: readonly Fig.NodeChange[]): Fig.NodeChange[] {
  // Holds the ids of hidden records met so far. A layer counts as hidden through its parent's id,
  // so parents have to come before their children in the records.
  const hidden = new Set<string>();
  const isHidden = (record: Fig.NodeChange) => record.internalOnly || hidden.has(parentIdOf(record) ?? '');
  const shown: Fig.NodeChange[] = [];
  const needed: Fig.NodeChange[] = [];
  for (const record of records) {
    if (isHidden(record) && record.guid) hidden.add(guidToString(record.guid));
    (isHidden(record) ? needed : shown).push(record);
  }
  // A hidden page with nothing on it is a single record and is dropped; with a collection and a
  // variable there are three, and all follow what was copied.
  return needed.length > 1 ? [...shown, ...needed] : shown;
}

/** On a clipboard there is no archive beside the document: pictures lie among its blobs, each once. */
function attachImages(
  records: readonly Fig.NodeChange[],
  images: ReadonlyMap<string, Uint8Array | undefined>,
  blobs: Uint8Array[],
): void {
  const places = new Map<string, number>();
  for (const record of records)
    visitRecord(record, ({ fillPaints = [], strokePaints = [], backgroundPaints = [] }) => {
      for (const { image } of [...fillPaints, ...strokePaints, ...backgroundPaints]) {
        const hash = image?.hash && bytesToHex(image.hash);
        const bytes = hash && images.get(hash);
        // A paint whose picture has no bytes here keeps its hash and gets no blob index.
        if (!image || !hash || !bytes) continue;
        // push returns the new length, so with 3 blobs the picture lands at index 3; a second
        // paint with the same hash reuses that 3.
        if (!places.has(hash)) places.set(hash, blobs.push(bytes) - 1);
        image.dataBlob = places.get(hash) ?? -1;
      }
    });
}
