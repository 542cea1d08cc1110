import type { SceneGraph } from '#design/scene';
import type { MaterializedComponent } from '../assembly/componentRegistry';
import type { ReaderState } from '../assembly/ReaderState';
import type { Occurrence } from '../instances/Occurrence';

/** How far a file was read into a design, in plain records and lists, so that a later session can go on from there. */
export interface ReaderCheckpoint {
  readonly nextImportedId: number;
  readonly sources: readonly (readonly [sourceId: string, nodeId: string])[];
  readonly savedSizeNodeIds: readonly string[];
  readonly loadedPageIds: readonly string[];
  readonly components: readonly (readonly [sourceId: string, component: ComponentCheckpoint])[];
}

export interface ComponentCheckpoint {
  readonly rootId: string;
  readonly nodes: readonly {
    /** Ids in the file on the way from the component to the layer. */
    readonly path: readonly string[];
    readonly nodeId: string;
    /** For an instance, the component that it shows. */
    readonly mainComponentId: string | null;
  }[];
}

export function createCheckpoint(state: ReaderState, loadedPageIds: Iterable<string>): ReaderCheckpoint {
  return {
    nextImportedId: state.nextImportedId,
    sources: [...state.sources],
    savedSizeNodeIds: [...state.savedSizeNodes],
    loadedPageIds: [...loadedPageIds],
    components: Array.from(state.components, ([id, component]) => [id, checkpointComponent(component)]),
  };
}

function checkpointComponent({ occurrence, root, nodes }: MaterializedComponent): ComponentCheckpoint {
  const layers = [...withPaths(occurrence)].flatMap(([path, layer]) => {
    const nodeId = nodes.get(layer)?.id;
    return nodeId === undefined ? [] : [{ path, nodeId, mainComponentId: layer.mainComponentId }];
  });
  return { rootId: root.id, nodes: layers };
}

function* withPaths(occurrence: Occurrence, path: readonly string[] = []): Generator<[readonly string[], Occurrence]> {
  yield [path, occurrence];
  for (const child of occurrence.children) yield* withPaths(child, [...path, child.sourceId]);
}

/**
 * Goes on where a checkpoint was made, in a design that people may have changed since. A component that they deleted is made anew when a page
 * that is yet to be read shows it.
 */
export function resumeReaderState(
  graph: SceneGraph,
  { nextImportedId, sources, savedSizeNodeIds, components }: ReaderCheckpoint,
  readComponent: (id: string) => Occurrence,
): ReaderState {
  const resumed = components.flatMap(([id, { rootId, nodes }]): [string, MaterializedComponent][] => {
    const root = graph.getNode(rootId);
    if (root?.type !== 'COMPONENT') return [];
    const occurrence = readComponent(id);
    const nodeIds = new Map(nodes.map(({ path, nodeId }) => [path.join('/'), nodeId]));
    const present = [...withPaths(occurrence)].flatMap(([path, layer]) => {
      const node = graph.getNode(nodeIds.get(path.join('/')) ?? '');
      return node ? [[layer, node] as const] : [];
    });
    return [[id, { root, occurrence, nodes: new Map(present) }]];
  });
  return {
    graph,
    nextImportedId,
    sources: new Map(sources),
    components: new Map(resumed),
    savedSizeNodes: new Set(savedSizeNodeIds),
    isInUse: true,
    knownIds: new Map(),
  };
}
