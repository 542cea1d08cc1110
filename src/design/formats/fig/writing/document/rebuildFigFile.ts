import { createPauses } from '#basics';
import { cloneSceneGraph, type SceneGraph } from '#design/scene';
import { packFigFile } from '../../container/compressFigData';
import { checkFinishedFile, compressFigDataSync, type FigPackage } from '../../container/compressFigDataSync';
import { guidToString } from '../../identifiers/figGuid';
import { noteWrittenFile, watchChanges } from '../../joining/designsOfFiles';
import { noteFile, weightOfDesign } from '../../saving/fileSize';
import { initFigCodec } from '../../schema/figCodec';
import { inDefaultModes } from './inDefaultModes';
import { PackageWriter } from './PackageWriter';
import { type FigWriteOptions, prepareFigWrite, writeFigRecords } from './writeFigRecords';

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
      return await packInPieces(graph, options);
    } catch (failure) {
      console.warn('The design has no room for the places of its letters:', failure);
    }
  const file = await packInPieces(graph, { ...options, isLean: true });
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
  return writer.finish(options.thumbnailPNG);
}

/** The design as it is now, while people go on working in it: the page waits for no more than a few records at a time. */
async function packInPieces(open: SceneGraph, options: FigExportOptions): Promise<Uint8Array> {
  const changed = watchChanges(open);
  const pause = createPauses();
  const shown = inDefaultModes(open);
  const design = shown === open ? cloneSceneGraph(open) : shown;
  await pause();
  const state = prepareFigWrite(design, options);
  await pause();
  const writer = new PackageWriter(state);
  const positions = new Map<string, string>();
  for (const record of writeFigRecords(state)) {
    writer.add(record);
    const { guid, parentIndex } = record;
    if (guid && parentIndex) positions.set(guidToString(guid), parentIndex.position);
    await pause();
  }
  const file = await packFigFile(writer.finish(options.thumbnailPNG));
  noteWrittenFile(file, state.context, positions, changed);
  return file;
}
