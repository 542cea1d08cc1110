import type { ReaderState, ReadingOptions } from '../assembly/ReaderState';
import { runReaderPass } from '../assembly/runReaderPass';
import { guidToString } from '../identifiers/figGuid';
import { buildRecordIndex } from '../records/buildRecordIndex';
import { indexFigRecords } from '../records/indexFigRecords';
import type { NodeChange } from '../schema/FigRecords';
import { type FragmentOptions, prepareFragmentRecords } from './prepareFragmentRecords';

export interface FigFragment extends Pick<ReaderState, 'graph' | 'sources'> {
  /** What was copied, page by page. */
  readonly rootIds: readonly string[];
  /** Pages with the components and styles that it uses. */
  readonly dependencyPageIds: readonly string[];
}

/** Reads a piece of a design that was copied in another program, such as its clipboard holds it, into a design of its own. */
export function readFigFragment(
  records: readonly NodeChange[],
  blobs: readonly Uint8Array[] = [],
  { missingComponent, ...reading }: FragmentOptions & ReadingOptions = {},
): FigFragment {
  const prepared = prepareFragmentRecords(records, missingComponent ? { missingComponent } : {});
  const index = buildRecordIndex(prepared, {
    onUnresolvedBinding: reading.onUnresolvedBinding,
    onSurplusLooks: reading.onSurplusLooks,
    readWhole: (record) => structuredClone(record),
  });
  // A component's set comes whole, so that its instances can switch between the variants.
  const pageIds = prepared.flatMap(({ type, guid }) => (type === 'CANVAS' && guid ? [guidToString(guid)] : []));
  const reader = indexFigRecords(index, pageIds);
  const { graph, sources } = runReaderPass(reader, blobs, { derivedBounds: true, ...reading });
  const pages = reader.pages.map(({ id, internalOnly }) => ({ internalOnly, pageId: sources.get(id) ?? '' }));
  return {
    graph,
    sources,
    rootIds: pages.flatMap(({ internalOnly, pageId }) => (internalOnly ? [] : (graph.getNode(pageId)?.childIds ?? []))),
    dependencyPageIds: pages.flatMap(({ internalOnly, pageId }) => (internalOnly ? [pageId] : [])),
  };
}

/** Instances speak of layers that their components have lost. That ends no import of a file, and no paste either. */
export const leniency: ReadingOptions = {
  onUnresolvedProperty() {},
  onUnresolvedAssignment() {},
  onUnresolvedBinding() {},
  onMissingSlotContent() {},
  onUnsupportedResource() {},
};
