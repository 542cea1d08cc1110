import {
  type DesignNode,
  Matrix2D,
  type SceneGraph,
  transformVectorNetwork,
  type VectorNetwork,
  vectorNetworkBounds,
} from '#design/scene';

/** A vector where its network lies in the parent; null for a network without points. */
export function createVectorFromNetwork(
  graph: SceneGraph,
  parentId: string,
  network: VectorNetwork,
  properties: Partial<DesignNode> = {},
): DesignNode | null {
  if (!network.vertices.length) return null;
  const bounds = vectorNetworkBounds(network);
  const vectorNetwork = transformVectorNetwork(Matrix2D.translated(-bounds.x, -bounds.y), network);
  return graph.createNode('VECTOR', parentId, { ...bounds, vectorNetwork, ...properties });
}
