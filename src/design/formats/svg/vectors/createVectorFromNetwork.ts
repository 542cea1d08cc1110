import { type DesignNode, type SceneGraph, type VectorNetwork, vectorNetworkBounds } from '#design/scene';

/** A vector where its network lies in the parent; null for a network without points. */
export function createVectorFromNetwork(
  graph: SceneGraph,
  parentId: string,
  network: VectorNetwork,
  properties: Partial<DesignNode> = {},
): DesignNode | null {
  if (!network.vertices.length) return null;
  const bounds = vectorNetworkBounds(network);
  const vertices = network.vertices.map((vertex) => ({ ...vertex, x: vertex.x - bounds.x, y: vertex.y - bounds.y }));
  const vectorNetwork = { ...network, vertices };
  return graph.createNode('VECTOR', parentId, { ...bounds, vectorNetwork, ...properties });
}
