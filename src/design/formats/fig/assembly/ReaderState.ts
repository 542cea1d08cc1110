import { type DesignNode, defaultIdGenerator, NodeMetadataKeys, randomBelow, SceneGraph } from '#design/scene';
import type { ExpansionOptions } from '../instances/ExpansionOptions';
import { readPluginData } from '../reading/readPluginData';
import { readRecordMetadata } from '../reading/readRecordMetadata';
import { readSourceMetadata } from '../reading/source/readSourceMetadata';
import type { FigReader } from '../records/indexFigRecords';
import type { BindingDiagnostic } from '../records/resolveAssetReferences';
import type { NodeChange } from '../schema/FigRecords';
import type { KnownIds } from './addNode';
import type { MaterializedComponent } from './componentRegistry';
import { readVariableCollections, type UnsupportedResourceHandler } from './readVariables';

/** How far a file has been read into a design. */
export interface ReaderState {
  readonly graph: SceneGraph;
  /** Layers from a file are called "0:" and a number that grows. */
  nextImportedId: number;
  /** The layers made from records, by the records' ids. */
  sources: Map<string, string>;
  components: Map<string, MaterializedComponent>;
  /** Layers whose size the file's own program has worked out. */
  savedSizeNodes: Set<string>;
  /** Whether people may have changed the design since its first pages were read. */
  readonly isInUse: boolean;
  readonly knownIds: KnownIds;
}

/** What a reference to a record that isn't in the file says here; nothing when one of the layers is called like that. */
export function absentSourceId(id: string): string {
  return id.startsWith('0:') ? '' : id;
}

export interface ReadingOptions extends ExpansionOptions {
  /** Pictures by their hashes. */
  readonly images?: Iterable<readonly [hash: string, bytes: Uint8Array]>;
  readonly onUnsupportedResource?: UnsupportedResourceHandler;
  readonly onUnresolvedBinding?: (diagnostic: BindingDiagnostic) => void;
  readonly onSurplusLooks?: () => void;
  /** For a design that is open already, whose layers keep their ids. */
  readonly knownIds?: KnownIds;
}

/** A design with all that belongs to the whole document, and no page yet. */
export function createReaderState(reader: FigReader, options: ReadingOptions): ReaderState {
  const { knownIds = new Map() } = options;
  // Layers that were deleted there can come back, and are called like that, too.
  let nextImportedId = knownIds.size ? 1_000_000 + randomBelow(2_000_000_000) : 1;
  let rootId = knownIds.get('');
  const generateId = () => {
    const id = rootId ?? `0:${nextImportedId++}`;
    rootId = undefined;
    return id;
  };
  const graph = new SceneGraph(generateId);
  // What people add later is told apart from what comes from the file.
  graph.idGenerator = defaultIdGenerator;
  graph.applyImportedStateDuring(() => {
    applyDocumentRecord(graph, reader.documentRecord);
    for (const [hash, bytes] of options.images ?? []) graph.images.set(hash, bytes);
    readVariableCollections(graph, reader.resources, options.onUnsupportedResource);
    for (const page of graph.getPages()) graph.deleteNode(page.id);
  }, generateId);
  return {
    graph,
    nextImportedId,
    sources: new Map(),
    components: new Map(),
    savedSizeNodes: new Set(),
    isInUse: false,
    knownIds,
  };
}

function applyDocumentRecord(graph: SceneGraph, record: NodeChange | undefined): void {
  const root: DesignNode | undefined = graph.getNode(graph.rootId);
  if (!root || !record) return;
  const { documentColorProfile, ...kept } = record;
  const { rawNodeFields } = readSourceMetadata(kept, []).fig;
  const source = { ...root.source, format: 'fig' as const, fig: { ...root.source.fig, rawNodeFields } };
  graph.updateNode(root.id, { source, pluginData: readPluginData(record) });
  if (documentColorProfile === 'DISPLAY_P3') graph.documentColorSpace = 'display-p3';
  for (const library of readRecordMetadata(record, NodeMetadataKeys.enabledLibraries) ?? [])
    graph.enabledLibraries.set(library.libraryId, library);
}
