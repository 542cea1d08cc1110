import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { editOverrides } from './editOverrides';
import type { FieldOverrides } from './InstanceOverrides';
import { placeAnew } from './settledBoxes';

const memories = new WeakMap<NodeGraph, RemovedLayers>();

export function removedLayersOf(graph: NodeGraph): RemovedLayers {
  let memory = memories.get(graph);
  if (!memory) {
    memory = new RemovedLayers();
    memories.set(graph, memory);
  }
  return memory;
}

/**
 * The layers that instances lost with their component's own, kept for a while: when those come back, as undo makes them, the instances
 * get their very layers again, with all that was changed in them.
 */
class RemovedLayers {
  /** By instance, then by what the layers followed. */
  readonly #removals = new Map<string, Map<string, Removal>>();
  /** The oldest first. */
  readonly #runs: Removal[][] = [];
  #depth = 0;
  #current: Removal[] = [];

  /** What runs inside counts as one run; only the last 200 that removed something are remembered. */
  during<Result>(run: () => Result): Result {
    this.#depth++;
    try {
      return run();
    } finally {
      this.#depth--;
      if (!this.#depth && this.#current.length) this.#endRun();
    }
  }

  /** Takes layers out of an instance that lie beside each other. `around`: the instances that hold them. */
  remove(
    graph: NodeGraph,
    instanceId: string,
    link: string,
    topLayers: readonly DesignNode[],
    around: readonly DesignNode[],
  ): void {
    const topIds = topLayers.map(({ id }) => id);
    const layers = topLayers
      .flatMap((layer) => [layer, ...graph.flattenTree(layer.id).map(({ node }) => node)])
      .map((layer) => ({ ...layer, childIds: [...layer.childIds] }));
    const overrides = around.flatMap((instance) => takeOverrides(graph, instance, layers));
    const removal: Removal = { instanceId, link, topIds, layers, overrides };
    const removals = this.#removals.get(instanceId) ?? new Map<string, Removal>();
    this.#removals.set(instanceId, removals.set(link, removal));
    this.#current.push(removal);
    for (const id of topIds) graph.deleteNode(id);
  }

  /** Puts the layers that were lost with the `link` back on top in `parent`; undefined when there are none. */
  restore(graph: NodeGraph, instanceId: string, link: string, parent: DesignNode): DesignNode[] | undefined {
    const removal = this.#removals.get(instanceId)?.get(link);
    if (!removal) return undefined;
    this.#forget(removal);
    const { topIds, layers, overrides } = removal;
    if (layers.some(({ id }) => graph.isEntityIdTaken(id))) return undefined;
    graph.willChangeNode(parent);
    for (const layer of layers) {
      const isTop = topIds.includes(layer.id);
      if (isTop) writable(parent).childIds.push(layer.id);
      graph.registerNode(layer, isTop ? parent.id : layer.parentId);
      placeAnew(graph, layer);
    }
    for (const { holderId, nodeId, fields } of overrides) {
      const holder = graph.getNode(holderId);
      if (holder) editOverrides(graph, holder, ({ descendants }) => descendants.set(nodeId, new Map(fields)));
    }
    return topIds.map((id) => graph.getNode(id)).filter((layer) => layer !== undefined);
  }

  #endRun(): void {
    this.#runs.push(this.#current);
    this.#current = [];
    if (this.#runs.length > 200) for (const removal of this.#runs.shift() ?? []) this.#forget(removal);
  }

  #forget(removal: Removal): void {
    const removals = this.#removals.get(removal.instanceId);
    if (removals?.get(removal.link) !== removal) return;
    removals.delete(removal.link);
    if (!removals.size) this.#removals.delete(removal.instanceId);
  }
}

interface Removal {
  readonly instanceId: string;
  readonly link: string;
  readonly topIds: readonly string[];
  /** Copies of the layers and all that they hold, each after its parent. An undo history may bring back the records themselves. */
  readonly layers: readonly DesignNode[];
  readonly overrides: readonly {
    readonly holderId: string;
    readonly nodeId: string;
    readonly fields: FieldOverrides;
  }[];
}

function takeOverrides(graph: NodeGraph, instance: DesignNode, layers: readonly DesignNode[]): Removal['overrides'] {
  const { descendants } = instance.instanceOverrides;
  const taken = layers.flatMap(({ id }) => {
    const fields = descendants.get(id);
    return fields ? [{ holderId: instance.id, nodeId: id, fields }] : [];
  });
  if (taken.length) {
    editOverrides(graph, instance, (overrides) => {
      for (const { nodeId } of taken) overrides.descendants.delete(nodeId);
    });
  }
  return taken;
}
