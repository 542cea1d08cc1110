import { isDeepEqual } from '#basics';
import type { DesignNode, EnabledLibrary, SceneGraph, Variable, VariableCollection } from '#design/scene';
import type { FigPackage } from '../container/compressFigDataSync';
import type { ArchiveRecordInfo } from '../records/archiveRecordInfo';
import type { FigPatch } from './FigPatch';

/** A design as it was when its file was opened, and what was touched since. */
export interface FigImportBaseline {
  /** Copies of the nodes that have changed. */
  readonly before: ReadonlyMap<string, DesignNode>;
  readonly created: ReadonlySet<string>;
  /** Nodes of pages that were loaded when others had been edited already. */
  readonly loadedAfterEdits: ReadonlySet<string>;
  readonly variables: ReadonlyMap<string, Variable>;
  readonly collections: {
    readonly collections: readonly (readonly [string, VariableCollection])[];
    readonly activeMode: readonly (readonly [string, string])[];
  };
  readonly touched: ReadonlySet<string>;
  /** Ids of the file's variables, collections and modes that these keep. */
  readonly resourceIds: ReadonlySet<string>;
  readonly settings: {
    readonly colorSpace: SceneGraph['documentColorSpace'];
    readonly libraries: readonly (readonly [string, EnabledLibrary])[];
  };
}

/** The file that a design came from, kept somewhere beside it. */
export interface FigArchiveSource {
  info(): Promise<ArchiveRecordInfo>;
  /** The pages that show these components. */
  componentPages(componentIds: readonly string[]): Promise<readonly string[]>;
  patch(patch: FigPatch, extras: Pick<FigPackage, 'thumbnailPNG' | 'metaJSON' | 'images'>): Promise<Uint8Array>;
  close(): void;
}

/** The bytes that were opened, as long as they still say what the design does. */
export interface OriginalArchiveBinding {
  readonly valid: boolean;
  request(): Promise<Uint8Array>;
  unbind(): void;
}

export interface FigImportBindings {
  readonly baseline?: FigImportBaseline;
  readonly archiveSource?: FigArchiveSource;
  readonly originalArchive?: OriginalArchiveBinding;
  /** Bytes that are saved in place of the design, if there are any. */
  readonly provideOriginal?: () => Promise<Uint8Array | undefined>;
}

const bindings = new WeakMap<SceneGraph, FigImportBindings>();

/** For whoever opens a file and keeps it. */
export function bindFigImport(graph: SceneGraph, added: FigImportBindings): void {
  bindings.set(graph, { ...bindings.get(graph), ...added });
}

export function getImportBaseline(graph: SceneGraph): FigImportBaseline | undefined {
  return bindings.get(graph)?.baseline;
}

export function getFigArchiveSource(graph: SceneGraph): FigArchiveSource | undefined {
  return bindings.get(graph)?.archiveSource;
}

/** Lets go of the file, but not of what is known about the design when it was opened. */
export function releaseFigArchive(graph: SceneGraph): void {
  const { archiveSource, originalArchive, ...kept } = bindings.get(graph) ?? {};
  originalArchive?.unbind();
  archiveSource?.close();
  bindings.set(graph, kept);
}

export function clearOriginalArchiveProvider(graph: SceneGraph): void {
  const { provideOriginal: _provider, ...kept } = bindings.get(graph) ?? {};
  bindings.set(graph, kept);
}

export interface ImportDifferences extends Pick<FigImportBaseline, 'touched' | 'resourceIds'> {
  readonly changedVariables: ReadonlySet<string>;
  readonly collectionsChanged: boolean;
  readonly documentChanged: boolean;
}

/** Nothing for a design of which nobody knows how it was. */
export function diffImportBaseline(graph: SceneGraph): ImportDifferences | undefined {
  const baseline = getImportBaseline(graph);
  if (!baseline) return undefined;
  const { touched, resourceIds, variables, collections, settings } = baseline;
  const changedVariables = [...new Set([...graph.variables.keys(), ...variables.keys()])].filter(
    (id) => !isDeepEqual(graph.variables.get(id), variables.get(id)),
  );
  const { variableCollections, activeMode, documentColorSpace, enabledLibraries } = graph;
  return {
    touched,
    resourceIds,
    changedVariables: new Set(changedVariables),
    collectionsChanged: !isDeepEqual(
      { collections: [...variableCollections], activeMode: [...activeMode] },
      collections,
    ),
    documentChanged: !isDeepEqual({ colorSpace: documentColorSpace, libraries: [...enabledLibraries] }, settings),
  };
}

/** The opened bytes, when they can be saved again as they are. */
export async function requestOriginalArchive(graph: SceneGraph): Promise<Uint8Array | null> {
  const provided = await bindings.get(graph)?.provideOriginal?.();
  if (provided) return provided;
  const original = bindings.get(graph)?.originalArchive;
  const { changedVariables, collectionsChanged, documentChanged } = diffImportBaseline(graph) ?? {};
  if (!original?.valid || changedVariables?.size || collectionsChanged || documentChanged) return null;
  const bytes = await original.request();
  return original.valid && bindings.get(graph)?.originalArchive === original ? bytes : null;
}
