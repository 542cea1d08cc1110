import { isDeepEqual } from '#basics';
import { designLimits, type SceneGraph } from '#design/scene';
import { isFigFile } from '#platform';
import { noteCopyOfFile, noteOpenedFile } from '../joining/designsOfFiles';
import { knownIdsOf } from '../joining/knownIds';
import { noteFile } from '../saving/fileSize';
import { type ImportJob, type ReadDesign, runFigImportJob } from './runFigImportJob';

/** Opens a file that the user has chosen. */
export async function importDesignFile(file: File, signal?: AbortSignal): Promise<SceneGraph> {
  signal?.throwIfAborted();
  if (!isFigFile(file) || !file.size || file.size > designLimits.fileBytes)
    throw new Error('Выберите локальный .fig размером до 16 МБ.');
  return openFile(new Uint8Array(await file.arrayBuffer()), false, signal);
}

/** Reads a design that the studio keeps, beside the page. */
export async function parseDesignBytes(bytes: Uint8Array, signal?: AbortSignal): Promise<SceneGraph> {
  return openFile(bytes, true, signal);
}

async function openFile(bytes: Uint8Array, isKept: boolean, signal?: AbortSignal): Promise<SceneGraph> {
  signal?.throwIfAborted();
  const ready = readAhead;
  // Whoever gets a design changes it, and only the next one to open is kept.
  readAhead = undefined;
  if (ready && isDeepEqual(ready.bytes, bytes)) {
    noteCopyOfFile(bytes, ready.bytes);
    return ready.graph;
  }
  return (await readFile(bytes, { isKept, signal })).graph;
}

/** Reads a newer version of an open design, whose layers keep their ids, and tells what somebody has edited since it was saved as that `file`. */
export async function parseNewerDesign(
  bytes: Uint8Array,
  open: { readonly graph: SceneGraph; readonly file: Uint8Array },
  signal?: AbortSignal,
): Promise<Pick<ReadDesign, 'graph' | 'edits'>> {
  const knownIds = knownIdsOf(open.file, open.graph);
  return readFile(bytes, { isKept: true, signal, open: knownIds && { file: open.file, knownIds } });
}

async function readFile(bytes: Uint8Array, job: Omit<ImportJob, 'validateOnly'>): Promise<ReadDesign> {
  const read = await runFigImportJob(bytes, { ...job, validateOnly: false });
  const { graph, warnings } = read;
  warningsOf.set(graph, warnings);
  noteFile(graph, bytes);
  await noteOpenedFile(bytes, graph);
  job.signal?.throwIfAborted();
  return read;
}

/** Reads a file that opens next, and fails where `importDesignFile` would: `parseDesignBytes` has it at once, also when the bytes come back from the device. */
export async function readDesignAhead(bytes: Uint8Array, signal?: AbortSignal): Promise<void> {
  readAhead = { bytes, graph: await openFile(bytes, false, signal) };
}

let readAhead: { bytes: Uint8Array; graph: SceneGraph } | undefined;

/** Fails where `importDesignFile` would. */
export async function validateDesignBytes(bytes: Uint8Array, signal?: AbortSignal): Promise<void> {
  await runFigImportJob(bytes, { validateOnly: true, signal });
}

/** What of its file a design doesn't have. */
export function getDesignImportWarnings(graph: SceneGraph): readonly string[] {
  return warningsOf.get(graph) ?? [];
}

const warningsOf = new WeakMap<SceneGraph, readonly string[]>();
