import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

const memories = new WeakMap<NodeGraph, SettledLayers>();

export function settledLayersOf(graph: NodeGraph): SettledLayers {
  let memory = memories.get(graph);
  if (!memory) {
    memory = new SettledLayers(graph);
    memories.set(graph, memory);
  }
  return memory;
}

/** A layer of a component, the one in an instance that follows it, and the parents of both. */
export interface LayerPair {
  readonly source: DesignNode;
  readonly sourceParent: DesignNode;
  readonly child: DesignNode;
  readonly parent: DesignNode;
}

/** The layers inside instances that had nothing to take over. They needn't be compared again before one of the pair or its parents changes. */
export class SettledLayers {
  readonly #settled = new WeakMap<DesignNode, { readonly source: DesignNode; readonly time: number }>();
  readonly #changeTimes = new WeakMap<DesignNode, number>();
  /** Counts the changes of all nodes. */
  #time = 0;

  constructor(graph: NodeGraph) {
    const note = (node: DesignNode) => this.#changeTimes.set(node, ++this.#time);
    graph.observeNodeChanges({ before: note, created: note });
    // Below those that come and go with each preview.
    graph.previewObservers.unshift(note);
  }

  has({ source, sourceParent, child, parent }: LayerPair): boolean {
    const settled = this.#settled.get(child);
    if (settled?.source !== source) return false;
    const isUnchanged = (node: DesignNode) => (this.#changeTimes.get(node) ?? 0) <= settled.time;
    return isUnchanged(child) && isUnchanged(source) && isUnchanged(parent) && isUnchanged(sourceParent);
  }

  add({ source, child }: LayerPair): void {
    this.#settled.set(child, { source, time: this.#time });
  }
}
