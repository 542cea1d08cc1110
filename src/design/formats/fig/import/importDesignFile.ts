import { isDeepEqual } from '#basics';
import { designLimits, type SceneGraph } from '#design/scene';
import { isFigFile } from '#platform';
import { noteCopyOfFile, noteOpenedFile } from '../joining/designsOfFiles';
import { knownIdsOf } from '../joining/knownIds';
import { noteFile } from '../saving/fileSize';
import type { OpenDesign } from './importWorker';
import { type ReadDesign, runFigImportJob } from './runFigImportJob';

/** Opens a file that the user has chosen. */
export async function importDesignFile(file: File, signal?: AbortSignal): Promise<SceneGraph> {
  signal?.throwIfAborted();
  if (!isFigFile(file) || !file.size || file.size > designLimits.fileBytes)
    throw new Error('Выберите локальный .fig размером до 16 МБ.');
  const bytes = new Uint8Array(await file.arrayBuffer());
  return parseDesignBytes(bytes, signal);
}

/** Reads a .fig file beside the page. */
export async function parseDesignBytes(bytes: Uint8Array, signal?: AbortSignal): Promise<SceneGraph> {
  signal?.throwIfAborted();
  const ready = readAhead;
  // Whoever gets a design changes it, and only the next one to open is kept.
  readAhead = undefined;
  if (ready && isDeepEqual(ready.bytes, bytes)) {
    noteCopyOfFile(bytes, ready.bytes);
    return ready.graph;
  }
  return (await readFile(bytes, signal)).graph;
}

/** Reads a newer version of an open design, whose layers keep their ids, and tells what somebody has edited since it was saved as that `file`. */
export async function parseNewerDesign(
  bytes: Uint8Array,
  open: { readonly graph: SceneGraph; readonly file: Uint8Array },
  signal?: AbortSignal,
): Promise<Pick<ReadDesign, 'graph' | 'edits'>> {
  const knownIds = knownIdsOf(open.file, open.graph);
  return readFile(bytes, signal, knownIds && { file: open.file, knownIds });
}

async function readFile(bytes: Uint8Array, signal?: AbortSignal, open?: OpenDesign): Promise<ReadDesign> {
  const read = await runFigImportJob(bytes, { validateOnly: false, open, signal });
  const { graph, warnings } = read;
  warningsOf.set(graph, warnings);
  noteFile(graph, bytes);
  await noteOpenedFile(bytes, graph);
  signal?.throwIfAborted();
  return read;
}

/** Reads a design that opens next, and fails where that would: `parseDesignBytes` has it at once, also when the bytes come back from the device. */
export async function readDesignAhead(bytes: Uint8Array, signal?: AbortSignal): Promise<void> {
  readAhead = { bytes, graph: await parseDesignBytes(bytes, signal) };
}

let readAhead: { bytes: Uint8Array; graph: SceneGraph } | undefined;

/** Fails where `parseDesignBytes` would. */
export async function validateDesignBytes(bytes: Uint8Array, signal?: AbortSignal): Promise<void> {
  await runFigImportJob(bytes, { validateOnly: true, signal });
}

/** What of its file a design doesn't have. */
export function getDesignImportWarnings(graph: SceneGraph): readonly string[] {
  return warningsOf.get(graph) ?? [];
}

const warningsOf = new WeakMap<SceneGraph, readonly string[]>();
