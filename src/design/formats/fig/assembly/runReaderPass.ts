/*
 * Brings the selected pages of a file into a scene graph, either a new one or one that earlier
 * passes have filled. Plain layers come first, then components in the order of the plan, then
 * instances, because each step looks up what the one before has made. The state carries the map
 * from source ids to node ids and the registry of components from one pass to the next, so a later
 * pass adds what is new and leaves existing instances and plain layers alone.
 */
import type { DesignNode, SceneGraph } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';
import type { ComponentPlanEntry } from '../instances/planComponents';
import { convertNodeChange } from '../reading/convertNodeChange';
import type { FigReader } from '../records/indexFigRecords';
import { addNode } from './addNode';
import type { MaterializedLayers } from './componentRegistry';
import { findEditedComponents } from './editedComponents';
import { finishImportedNodes } from './finishImportedNodes';
import { materializeOccurrence } from './materializeOccurrence';
import { absentSourceId, createReaderState, type ReaderState, type ReadingOptions } from './ReaderState';

/** Reads the pages that a reader has selected, into a new design or into the one of `state`. */
export function runReaderPass(
  reader: FigReader,
  blobs: readonly Uint8Array[],
  options: ReadingOptions,
  state: ReaderState = createReaderState(reader, options),
): ReaderState {
  const pages = reader.pages.map(({ id }) => reader.readPage(id, options));
  const plan = reader.planComponents(pages, options, (id) => state.components.has(id));
  // Ids for new nodes come from a counter in the state, so that they go on where the last pass
  // stopped: with `nextImportedId` at 7 the next are `0:7` and `0:8`.
  state.graph.applyImportedStateDuring(
    () => new SceneAssembly(state, blobs, reader).run(pages, plan),
    () => `0:${state.nextImportedId++}`,
  );
  return state;
}

class SceneAssembly {
  readonly #state: ReaderState;
  readonly #graph: SceneGraph;
  readonly #blobs: readonly Uint8Array[];
  readonly #reader: FigReader;
  readonly #known: ReadonlySet<string>;
  readonly #instances = new Map<Occurrence, string>();
  readonly #layoutScales = new Map<DesignNode, number>();

  constructor(state: ReaderState, blobs: readonly Uint8Array[], reader: FigReader) {
    this.#state = state;
    this.#graph = state.graph;
    this.#blobs = blobs;
    this.#reader = reader;
    // This has to be taken before `run` adds anything, since the nodes that need finishing are
    // found at the end as those whose ids aren't in it.
    this.#known = new Set(state.graph.nodes.keys());
  }

  run(pages: readonly Occurrence[], plan: readonly ComponentPlanEntry[]): void {
    // Components are hung below parents that this step has entered in `sources`; without them
    // `#createComponent` throws.
    for (const page of pages) this.#createPlain(page, this.#graph.rootId);
    for (const entry of plan) this.#createComponent(entry);
    this.#listChildren(
      this.#graph.rootId,
      pages.map(({ sourceId }) => sourceId),
    );
    // The search runs after the components are made and before any instance is. A state that isn't
    // in use skips it, and then no instance is synced.
    const showsEdited = this.#state.isInUse ? findEditedComponents(this.#graph, this.#state.components) : () => false;
    for (const page of pages) this.#fillContainer(page);
    // What people have changed in components since holds for these instances, too.
    for (const [instance, id] of this.#instances) if (showsEdited(instance)) this.#graph.syncInstance(id);
    const nodes = [...this.#graph.getAllNodes()].filter(({ id }) => !this.#known.has(id));
    finishImportedNodes(this.#state, { nodes, layoutScales: this.#layoutScales });
  }

  /** All but instances and components, which wait for the components that they use. */
  #createPlain(occurrence: Occurrence, parentId: string): void {
    // A component with others inside isn't whole, so it gets a plain node here, which gives the
    // inner ones a parent. `#createComponent` later finds that node through `sources` and fills
    // it.
    if (occurrence.mainComponentId !== null || isWholeComponent(occurrence)) return;
    const { sources } = this.#state;
    let id = sources.get(occurrence.sourceId);
    // A source id that is known but has no node any more belongs to a deleted layer. It stays away
    // with all below it, unless a component not yet registered lies in it and needs a parent. Then
    // it is made anew, and `sources` points to the new node.
    const isDeleted = id !== undefined && !this.#graph.getNode(id);
    if (isDeleted && !this.#holdsNewComponent(occurrence)) return;
    if (id === undefined || isDeleted) {
      const { nodeType, node } = convertNodeChange(occurrence.properties, this.#blobs);
      if (nodeType === 'DOCUMENT' || nodeType === 'VARIABLE') throw new Error(`Unsupported scene type ${nodeType}`);
      const componentId = absentSourceId(node.componentId ?? '') || null;
      id = addNode(this.#graph, Object.assign(node, { componentId }), parentId, occurrence, this.#state.knownIds).id;
      sources.set(occurrence.sourceId, id);
    }
    for (const child of occurrence.children) this.#createPlain(child, id);
  }

  /**
   * Nested instances don't count, as what lies in them belongs to their component.
   */
  #holdsNewComponent({ sourceId, properties, mainComponentId, children }: Occurrence): boolean {
    if (mainComponentId !== null) return false;
    const isNew = properties.type === 'SYMBOL' && !this.#state.components.has(sourceId);
    return isNew || children.some((child) => this.#holdsNewComponent(child));
  }

  #createComponent({ sourceId, parentSourceId, occurrence }: ComponentPlanEntry): void {
    const { sources, components } = this.#state;
    const parentId = sources.get(parentSourceId);
    if (parentId === undefined) throw new Error(`Unmaterialized component parent ${parentSourceId}`);
    const layers = [...ownLayers(occurrence)];
    // Layers that have a node already are handed over, so that they are updated in place and keep
    // their ids.
    const existingNodes = new Map(
      layers.flatMap((layer): [Occurrence, DesignNode][] => {
        const node = this.#graph.getNode(sources.get(layer.sourceId) ?? '');
        return node ? [[layer, node]] : [];
      }),
    );
    const made = this.#materialize(occurrence, parentId, existingNodes);
    // From here on, components later in the plan and the instances of the pages can look this one
    // up. Its layers are entered in `sources` next, where components nested in it find their
    // parent.
    components.set(sourceId, { ...made, occurrence });
    for (const layer of layers) {
      const node = made.nodes.get(layer);
      if (node) sources.set(layer.sourceId, node.id);
    }
  }

  #materialize(
    occurrence: Occurrence,
    parentId: string,
    existingNodes?: ReadonlyMap<Occurrence, DesignNode>,
  ): MaterializedLayers {
    const { components: registry, savedSizeNodes, knownIds } = this.#state;
    const made = materializeOccurrence(this.#graph, parentId, occurrence, {
      blobs: this.#blobs,
      registry,
      knownIds,
      ...(existingNodes && { existingNodes }),
    });
    // Saved sizes are noted in the state and outlast the pass, while layout scales are kept only
    // for finishing its nodes.
    for (const [{ derivedSize, layoutScale }, node] of made.nodes) {
      if (derivedSize) savedSizeNodes.add(node.id);
      if (layoutScale !== undefined) this.#layoutScales.set(node, layoutScale);
    }
    return made;
  }

  /** Adds a container's instances, and lists what is new in it. */
  #fillContainer(container: Occurrence): void {
    const { sources } = this.#state;
    const id = sources.get(container.sourceId);
    // Nothing is put into a container that has been deleted since.
    if (id === undefined || !this.#graph.getNode(id)) return;
    for (const child of container.children) {
      // An instance whose source id is known isn't made again, even if its node has been deleted.
      // Components aren't entered, because the instances in them were made along with them.
      if (child.mainComponentId !== null && !sources.has(child.sourceId)) {
        const { root } = this.#materialize(child, id);
        sources.set(child.sourceId, root.id);
        this.#instances.set(child, root.id);
      } else if (child.mainComponentId === null && child.properties.type !== 'SYMBOL') this.#fillContainer(child);
    }
    this.#listChildren(id, this.#reader.childIdsOf(container.sourceId));
  }

  /** Puts new children each after the one that it follows in the file. The others stay as they are. */
  #listChildren(parentId: string, sourceIds: readonly string[]): void {
    const parent = this.#graph.getNode(parentId);
    if (!parent || !sourceIds.length) return;
    const listed = new Set(parent.childIds);
    // The empty key gathers new children that come before any listed one. With A, X, B listed and
    // N, A, M, B in the file, N goes under the empty key and M under A, which gives N, A, M, X, B.
    // X, which the file doesn't have, keeps its place.
    const followers = new Map<string, string[]>([['', []]]);
    let last = '';
    for (const id of sourceIds.flatMap((each) => this.#state.sources.get(each) ?? [])) {
      // A child that now has another parent is passed over, so that it isn't listed in two places.
      if (listed.has(id)) {
        followers.set(id, []);
        last = id;
      } else if (this.#graph.getNode(id)?.parentId === parentId) followers.get(last)?.push(id);
    }
    const childIds = ['', ...parent.childIds].flatMap((id) => [id, ...(followers.get(id) ?? [])]).slice(1);
    // Without new children the list is as long as before, and the node isn't touched.
    if (childIds.length > listed.size) this.#graph.updateNode(parentId, { childIds });
  }
}

/** A component without others in it, which can be made in one go. */
function isWholeComponent({ properties, children }: Occurrence): boolean {
  return properties.type === 'SYMBOL' && !children.some(holdsComponent);
}

function holdsComponent({ properties, mainComponentId, children }: Occurrence): boolean {
  return mainComponentId === null && (properties.type === 'SYMBOL' || children.some(holdsComponent));
}

/** A layer with all below it that has a record of its own in that place. */
function* ownLayers(occurrence: Occurrence): Generator<Occurrence> {
  // An instance is given out itself, but not what is in it: those layers follow its component and
  // have no entry of their own in `sources`.
  yield occurrence;
  if (occurrence.mainComponentId === null) for (const child of occurrence.children) yield* ownLayers(child);
}
