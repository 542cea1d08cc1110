import { type Constraints, type DesignNode, GROUP_NODE_TYPES, type SceneGraph } from '#design/scene';
import { writeLayer } from './writeLayer';

/** Says how layers follow what is around them. A group follows as the layers in it do. */
export function constrainLayers(
  graph: SceneGraph,
  layers: readonly DesignNode[],
  constraints: Partial<Constraints>,
): void {
  for (const layer of layers) {
    writeLayer(graph, layer.id, constraints);
    if (GROUP_NODE_TYPES.has(layer.type)) constrainLayers(graph, graph.getChildren(layer.id), constraints);
  }
}
