import type { SceneGraph } from '#design/scene';
import { buildFigArchiveExtras } from '../../container/archiveExtras';
import { packFigFile } from '../../container/compressFigData';
import { checkFinishedFile, compressFigDataSync, type FigPackage } from '../../container/compressFigDataSync';
import type * as Fig from '../../schema/FigRecords';
import { initFigCodec } from '../../schema/figCodec';
import { resolveWriteSchema } from '../../schema/resolveWriteSchema';
import { inDefaultModes } from './inDefaultModes';
import { rehashImageRefs } from './rehashImageRefs';
import { type FigWriteOptions, prepareFigWrite, writeFigRecords } from './writeFigRecords';

export interface FigExportOptions extends FigWriteOptions {
  readonly thumbnailPNG?: Uint8Array;
}

/** A design as a new .fig file, with the schema that it came with. */
export async function rebuildFigFile(graph: SceneGraph, options: FigExportOptions = {}): Promise<Uint8Array> {
  await initFigCodec();
  return packFigFile(packageOf(graph, options));
}

/** The same without any wait, which holds the page all the while. */
export function rebuildFigFileSync(graph: SceneGraph, options: FigExportOptions = {}): Uint8Array {
  initFigCodec();
  const file = compressFigDataSync(packageOf(graph, options));
  checkFinishedFile(file);
  return file;
}

function packageOf(open: SceneGraph, options: FigExportOptions): FigPackage {
  const graph = inDefaultModes(open);
  const state = prepareFigWrite(graph, options);
  const nodeChanges = writeFigRecords(state);
  const { blobs, graph: written } = state.context;
  const imageHashes = rehashImageRefs(nodeChanges, written.images);
  const message: Fig.Message = {
    type: 'NODE_CHANGES',
    sessionID: 0,
    ackID: 0,
    nodeChanges,
    ...(blobs.length > 0 && { blobs: blobs.map((bytes) => ({ bytes })) }),
  };
  const { compiled, schemaDeflated } = resolveWriteSchema(graph.figSchemaDeflated, message);
  return {
    schemaDeflated,
    kiwiData: compiled.encodeMessage(message),
    ...buildFigArchiveExtras(written.images, imageHashes, options.thumbnailPNG),
    ...(graph.figKiwiVersion !== null && { figKiwiVersion: graph.figKiwiVersion }),
  };
}
