import type { DesignNode, SceneGraph } from '#design/scene';

/** The layer that one within an instance follows, the one which that follows, and so on. */
export function componentChain(graph: SceneGraph, layer: DesignNode): DesignNode[] {
  const chain: DesignNode[] = [];
  let next = layer.componentId ? graph.getNode(layer.componentId) : undefined;
  while (next && chain.length < longestChain) {
    chain.push(next);
    next = next.componentId ? graph.getNode(next.componentId) : undefined;
  }
  return chain;
}

const longestChain = 20;
