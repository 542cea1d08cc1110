import { askWorker } from '#basics';
import type { SceneGraph } from '#design/scene';
import { type TextPreparation, withTextMeasurer } from '#design/text';
import { parseDesignBytes } from '../import/importDesignFile';
import type { EditRequest, ImportReply, JoinRequest } from '../import/importWorker';
import { startFigImportWorker } from '../import/runFigImportJob';
import { serializeDesign } from '../saving/serializeDesign';
import type { FigWriteRuntime } from '../writing/text/FigWriteRuntime';
import type { DesignEdits } from './designEditsSince';
import { layOutJoined } from './layOutJoined';

export interface ReadyTexts {
  readonly runtime: FigWriteRuntime;
  /** It is cleared once the texts have their sizes. */
  readonly texts: TextPreparation;
}

/**
 * The file of a newer version with what was done to an older one, `base`, since: see `figEditsOnTop`. Fails where that makes no design that opens.
 * `readyTexts` gives what places and writes texts.
 */
export async function designWithEdits(
  base: Uint8Array,
  edited: Uint8Array,
  newer: Uint8Array,
  readyTexts: (graph: SceneGraph) => Promise<ReadyTexts>,
): Promise<Uint8Array> {
  const { bytes, frames } = await join({ base, edited, newer });
  if (!frames.length) return bytes;
  const graph = await parseDesignBytes(bytes);
  const { runtime, texts } = await readyTexts(graph);
  try {
    withTextMeasurer(
      (text, maxWidth) => texts.measureTextNode(text, maxWidth),
      () => layOutJoined(graph, frames),
    );
  } finally {
    texts.clear();
  }
  return serializeDesign(graph, { runtime });
}

/** The file with what was done to its design since: see `designEditsSince`. Fails as well. */
export async function editedDesignFile(file: Uint8Array, edits: DesignEdits): Promise<Uint8Array> {
  return (await join({ file, edits })).bytes;
}

async function join(request: JoinRequest | EditRequest) {
  const worker = startFigImportWorker();
  try {
    const reply = await askWorker<ImportReply>(worker, request, { limitMs: 45_000 });
    if ('joined' in reply) return reply.joined;
    throw new Error('error' in reply ? reply.error : '');
  } finally {
    worker.terminate();
  }
}
