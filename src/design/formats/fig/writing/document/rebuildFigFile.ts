import { createPauses } from '#basics';
import { cloneSceneGraph, type SceneGraph } from '#design/scene';
import { buildFigArchiveExtras } from '../../container/archiveExtras';
import { packFigFile } from '../../container/compressFigData';
import { checkFinishedFile, compressFigDataSync, type FigPackage } from '../../container/compressFigDataSync';
import { noteFile, weightOfDesign } from '../../saving/fileSize';
import { FigMessageWriter } from '../../schema/FigMessageWriter';
import type * as Fig from '../../schema/FigRecords';
import { initFigCodec } from '../../schema/figCodec';
import { inDefaultModes } from './inDefaultModes';
import { rehashImageRefs } from './rehashImageRefs';
import { type FigWriteOptions, type FigWriteState, prepareFigWrite, writeFigRecords } from './writeFigRecords';

export interface FigExportOptions extends FigWriteOptions {
  readonly thumbnailPNG?: Uint8Array;
}

/** A design as a new .fig file, with the schema that it came with. */
export async function rebuildFigFile(graph: SceneGraph, options: FigExportOptions = {}): Promise<Uint8Array> {
  await initFigCodec();
  const weight = weightOfDesign(graph);
  const file = await packDesign(graph, options);
  noteFile(graph, file, weight);
  return file;
}

async function packDesign(graph: SceneGraph, options: FigExportOptions): Promise<Uint8Array> {
  if (!withoutLetters.has(graph))
    try {
      return await packFigFile(await packageInPieces(graph, options));
    } catch (failure) {
      console.warn('The design has no room for the places of its letters:', failure);
    }
  const file = await packFigFile(await packageInPieces(graph, { ...options, isLean: true }));
  withoutLetters.add(graph);
  return file;
}

/** The same without any wait, which holds the page all the while. */
export function rebuildFigFileSync(graph: SceneGraph, options: FigExportOptions = {}): Uint8Array {
  const file = writeDesignFile(graph, { ...options, isLean: withoutLetters.has(graph) });
  checkFinishedFile(file);
  return file;
}

/** The same however large it gets, for programs that open more than the studio does. */
export function writeDesignFile(graph: SceneGraph, options: FigExportOptions = {}): Uint8Array {
  initFigCodec();
  return compressFigDataSync(packageOf(graph, options));
}

/** Designs whose last file had no room for the places of letters, so that not every save tries it. */
const withoutLetters = new WeakSet<SceneGraph>();

function packageOf(open: SceneGraph, options: FigExportOptions): FigPackage {
  const state = prepareFigWrite(inDefaultModes(open), options);
  const writer = new PackageWriter(state);
  for (const record of writeFigRecords(state)) writer.add(record);
  return writer.finish(options);
}

/** The design as it is now, while people go on working in it: the page waits for no more than a few records at a time. */
async function packageInPieces(open: SceneGraph, options: FigExportOptions): Promise<FigPackage> {
  const shown = inDefaultModes(open);
  const state = prepareFigWrite(shown === open ? cloneSceneGraph(open) : shown, options);
  const writer = new PackageWriter(state);
  const pause = createPauses();
  for (const record of writeFigRecords(state)) {
    writer.add(record);
    await pause();
  }
  return writer.finish(options);
}

class PackageWriter {
  readonly #context: FigWriteState['context'];
  readonly #message: FigMessageWriter;
  readonly #imageHashes = new Map<string, string>();

  constructor({ context }: FigWriteState) {
    this.#context = context;
    this.#message = new FigMessageWriter(context.graph.figSchemaDeflated);
  }

  add(record: Fig.NodeChange): void {
    rehashImageRefs([record], this.#context.graph.images, this.#imageHashes);
    this.#message.add(record);
  }

  finish({ thumbnailPNG }: FigExportOptions): FigPackage {
    const { graph, blobs } = this.#context;
    // The open design keeps deleted pictures, for whoever takes that back.
    const images = new Map([...graph.images].filter(([hash]) => this.#imageHashes.has(hash)));
    return {
      ...this.#message.finish(
        { type: 'NODE_CHANGES', sessionID: 0, ackID: 0 },
        blobs.length ? { blobs: blobs.map((bytes) => ({ bytes })) } : {},
      ),
      ...buildFigArchiveExtras(images, this.#imageHashes, thumbnailPNG),
      ...(graph.figKiwiVersion !== null && { figKiwiVersion: graph.figKiwiVersion }),
    };
  }
}
