import type { ComponentPropertyDefinition, DesignNode, SceneGraph } from '#design/scene';

/** Whether it is a component or a set of them, which say what their instances can choose. */
export function definesProperties({ type }: DesignNode): boolean {
  return type === 'COMPONENT' || type === 'COMPONENT_SET';
}

/** Puts the definition in the place of the one with its id. */
export function replaceDefinition(graph: SceneGraph, owner: DesignNode, definition: ComponentPropertyDefinition): void {
  const definitions = owner.componentPropertyDefinitions.map((each) => (each.id === definition.id ? definition : each));
  graph.updateNode(owner.id, { componentPropertyDefinitions: definitions });
}
