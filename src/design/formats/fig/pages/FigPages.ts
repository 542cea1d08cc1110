import type { SceneGraph } from '#design/scene';
import { releaseFigArchive } from '../archive/importBindings';
import { type FigReaderSession, openFigReaderSession } from '../session/openFigReaderSession';
import type { ReaderCheckpoint } from '../session/ReaderCheckpoint';
import { releaseFigPageWorker } from './pageWorkers';
import { type ReaderDiagnostic, readerDiagnosticOptions } from './readerDiagnostics';

/** Reads the pages of a file that a design has only by name so far, when somebody needs them. */
interface FigPages {
  /** How far the file was read. */
  readonly checkpoint: ReaderCheckpoint;
  /** The file, until all of it was read. */
  readonly bytes: Uint8Array | undefined;
  readonly session?: FigReaderSession | undefined;
  /** What the pages speak of and the file doesn't have, each once. */
  readonly diagnostics: ReaderDiagnostic[];
}

const pagesOf = new WeakMap<SceneGraph, FigPages>();

/** Lets a design bring in its other pages from the file that it came from. */
export function bindFigPages(graph: SceneGraph, bytes: Uint8Array, checkpoint: ReaderCheckpoint): void {
  pagesOf.set(graph, { bytes, checkpoint, diagnostics: [] });
}

export function getReaderCheckpoint(graph: SceneGraph): ReaderCheckpoint | undefined {
  const { session, checkpoint } = pagesOf.get(graph) ?? {};
  return session?.checkpoint() ?? checkpoint;
}

/** Whether a page of the design is still empty because nobody has needed it. */
export function isFigPagePending(graph: SceneGraph, pageId: string): boolean {
  const { sources = [], loadedPageIds = [] } = hasPendingFigPages(graph) ? (getReaderCheckpoint(graph) ?? {}) : {};
  const source = sources.find(([, nodeId]) => nodeId === pageId);
  return source !== undefined && !loadedPageIds.includes(source[0]);
}

export function hasPendingFigPages(graph: SceneGraph): boolean {
  return pagesOf.get(graph)?.bytes !== undefined;
}

/** Loads a page that is still empty, and tells whether it was. */
export function populateFigPage(graph: SceneGraph, pageId: string): boolean {
  return isFigPagePending(graph, pageId) && loadFigPage(graph, pageId);
}

/** The same for a page that must be one of the file. */
export function loadFigPage(graph: SceneGraph, pageId: string): boolean {
  if (pagesOf.has(graph) && !hasPendingFigPages(graph)) return false;
  const session = openSession(graph);
  const page = session.pages.find(({ id }) => session.graphPageId(id) === pageId);
  if (!page) throw new Error(`Unknown graph page ${pageId}`);
  return loadPages(graph, session, [page.id]);
}

/** Loads the pages that hold components and styles. */
export function populateInternalFigPages(graph: SceneGraph): boolean {
  if (!hasPendingFigPages(graph)) return false;
  const session = openSession(graph);
  const internal = session.pages.filter(({ internalOnly }) => internalOnly);
  return loadPages(
    graph,
    session,
    internal.map(({ id }) => id),
  );
}

/** Completes a copy of the design, such as one that is being saved. The design itself keeps its empty pages. */
export function populateAllFigPages(graph: SceneGraph, copy: SceneGraph): boolean {
  const { bytes, diagnostics = [] } = pagesOf.get(graph) ?? {};
  const checkpoint = getReaderCheckpoint(graph);
  if (!bytes || !checkpoint) return false;
  const session = openFigReaderSession(bytes, readerDiagnosticOptions(diagnostics), { graph: copy, checkpoint });
  for (const { id } of session.pages) session.loadPage(id);
  return true;
}

/** For a design that nobody shows any more: lets go of its file, too. */
export function releaseFigImportState(graph: SceneGraph): void {
  pagesOf.delete(graph);
  releaseFigArchive(graph);
  releaseFigPageWorker(graph);
}

export function getReaderDiagnostics(graph: SceneGraph): readonly ReaderDiagnostic[] {
  return pagesOf.get(graph)?.diagnostics ?? [];
}

function openSession(graph: SceneGraph): FigReaderSession {
  const pages = pagesOf.get(graph);
  if (!pages?.bytes) throw new Error('No reader recovery state');
  const { bytes, checkpoint, diagnostics } = pages;
  const session =
    pages.session ?? openFigReaderSession(bytes, readerDiagnosticOptions(diagnostics), { graph, checkpoint });
  pagesOf.set(graph, { ...pages, session });
  return session;
}

function loadPages(graph: SceneGraph, session: FigReaderSession, ids: readonly string[]): boolean {
  const pending = ids.filter((id) => !session.loadedPageIds.has(id));
  for (const id of pending) session.loadPage(id);
  const pages = pagesOf.get(graph);
  if (pages && session.pages.every(({ id }) => session.loadedPageIds.has(id)))
    pagesOf.set(graph, { checkpoint: session.checkpoint(), bytes: undefined, diagnostics: pages.diagnostics });
  return pending.length > 0;
}
