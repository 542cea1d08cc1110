import { askWorker } from '#basics';
import type { SceneGraph } from '#design/scene';
import { distrustDerivedLayout, layOutNodes } from '#design/text';
import { computeGroupFit } from '../../svg/groups/computeGroupFit';
import { parseDesignBytes } from '../import/importDesignFile';
import type { EditRequest, ImportReply, JoinRequest } from '../import/importWorker';
import { startFigImportWorker } from '../import/runFigImportJob';
import { serializeDesign } from '../saving/serializeDesign';
import type { FigWriteRuntime } from '../writing/text/FigWriteRuntime';
import type { DesignEdits } from './designEditsSince';

/**
 * The file of a newer version with what was done to an older one, `base`, since: see `figEditsOnTop`. Fails where that makes no design that opens.
 * `readyTexts` gives what places and writes texts.
 */
export async function designWithEdits(
  base: Uint8Array,
  edited: Uint8Array,
  newer: Uint8Array,
  readyTexts: (graph: SceneGraph) => Promise<FigWriteRuntime>,
): Promise<Uint8Array> {
  const { bytes, frames } = await join({ base, edited, newer });
  if (!frames.length) return bytes;
  const graph = await parseDesignBytes(bytes);
  const runtime = await readyTexts(graph);
  layOutFrames(graph, new Set(frames));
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

/** Lays out groups and frames, named as their file does it, and those around them. */
function layOutFrames(graph: SceneGraph, names: ReadonlySet<string>): void {
  const frames = [...graph.getAllNodes()].filter(({ source }) => source.id !== null && names.has(source.id));
  const groups = frames.filter(({ type }) => type === 'GROUP');
  computeGroupFit(
    graph,
    groups.map(({ id }) => id),
  );
  for (const frame of frames)
    graph.closest(frame.id, ({ id, layoutMode }) => {
      distrustDerivedLayout(graph, id);
      return layoutMode === 'NONE';
    });
  layOutNodes(graph, frames);
}
