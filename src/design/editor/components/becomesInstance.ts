import type { SceneGraph } from '#design/scene';

/** Whether more of this layer means an instance of it: a component is there once, and only variants are copied. */
export function becomesInstance(graph: SceneGraph, id: string, parentId: string): boolean {
  return graph.getNode(id)?.type === 'COMPONENT' && graph.getNode(parentId)?.type !== 'COMPONENT_SET';
}
