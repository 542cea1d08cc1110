import type { SceneGraph } from '#design/scene';
import type { ReadingOptions } from '../assembly/ReaderState';
import { runReaderPass } from '../assembly/runReaderPass';
import { openFigArchive } from '../container/openFigArchive';
import { collectBlobPictures } from '../images/collectBlobPictures';
import { type ArchiveRecordInfo, archiveRecordInfo } from '../records/archiveRecordInfo';
import { buildRecordIndex } from '../records/buildRecordIndex';
import { type FigPage, indexFigRecords } from '../records/indexFigRecords';
import { HEADER_FIELDS } from '../records/readRecordWhole';
import { createCheckpoint, type ReaderCheckpoint, resumeReaderState } from './ReaderCheckpoint';
import { withPageRollback } from './withPageRollback';

export interface SessionOptions extends ReadingOptions {
  /** The file's message, where a check has unpacked it already. */
  readonly message?: Uint8Array;
  /** All pages will be read or none: records are read whole at once, and a page that fails isn't taken back. */
  readonly readsAllPages?: boolean;
}

/** Reads a checked .fig file into a design, page by page. */
export interface FigReaderSession {
  readonly graph: SceneGraph;
  readonly pages: readonly FigPage[];
  readonly loadedPageIds: ReadonlySet<string>;
  /** How far it has come, for a later session over the same file. */
  checkpoint(): ReaderCheckpoint;
  graphPageId(pageId: string): string | undefined;
  archiveRecordInfo(): ArchiveRecordInfo;
  /** Adds what lies on a page. When that fails, the design is as it was. */
  loadPage(pageId: string): void;
}

export function openFigReaderSession(
  bytes: Uint8Array,
  options: SessionOptions = {},
  resume?: { readonly graph: SceneGraph; readonly checkpoint: ReaderCheckpoint },
): FigReaderSession {
  const { message, readsAllPages } = options;
  const archive = openFigArchive(bytes, readsAllPages ? {} : { NodeChange: HEADER_FIELDS }, message);
  const { nodeChanges, blobs, figKiwiVersion, figSchemaDeflated } = archive;
  const pictures = new Map<string, Uint8Array>();
  const records = buildRecordIndex(nodeChanges, {
    onUnresolvedBinding: options.onUnresolvedBinding,
    onSurplusLooks: options.onSurplusLooks,
    ...(readsAllPages && { readWhole: (record) => record }),
    ...(!archive.images.length && { onRecord: (record) => collectBlobPictures(record, blobs, pictures) }),
  });
  const reader = indexFigRecords(records, []);
  const reading = { images: archive.images, ...options };
  const state = resume
    ? resumeReaderState(resume.graph, resume.checkpoint, (id) => reader.readComponent(id, reading))
    : runReaderPass(reader, blobs, reading);
  const { graph } = state;
  Object.assign(graph, { figKiwiVersion, figSchemaDeflated });
  const loadedPageIds = new Set(resume?.checkpoint.loadedPageIds);
  return {
    graph,
    pages: reader.pages,
    loadedPageIds,
    checkpoint: () => createCheckpoint(state, loadedPageIds),
    graphPageId: (pageId) => (reader.pages.some(({ id }) => id === pageId) ? state.sources.get(pageId) : undefined),
    archiveRecordInfo: () => archiveRecordInfo(nodeChanges, blobs.length, new Map(archive.images).keys()),
    loadPage(pageId) {
      if (loadedPageIds.has(pageId)) return;
      const selection = reader.selectPages([pageId]);
      const read = () => runReaderPass(selection, blobs, reading, state);
      if (readsAllPages) read();
      else withPageRollback(state, read);
      for (const [hash, bytes] of pictures) if (!graph.images.has(hash)) graph.images.set(hash, bytes);
      loadedPageIds.add(pageId);
    },
  };
}
