import type { DesignNode, SceneGraph } from '#design/scene';

/** Whether more of this layer means an instance of it: a component is there once, and only variants are copied. */
export function becomesInstance(graph: SceneGraph, id: string, parentId: string): boolean {
  return graph.getNode(id)?.type === 'COMPONENT' && graph.getNode(parentId)?.type !== 'COMPONENT_SET';
}

/** What the user's instances are called at first. The name of a variant says only how it differs from the others of its set. */
export function instanceName(graph: SceneGraph, component: DesignNode): string {
  const parent = graph.parentOf(component);
  return parent?.type === 'COMPONENT_SET' ? parent.name : component.name;
}
