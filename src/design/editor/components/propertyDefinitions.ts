import {
  type ComponentPropertyDefinition,
  type DesignNode,
  getComponentPropertyDefinitions,
  type SceneGraph,
} from '#design/scene';

/** Whether it is a component or a set of them, which say what their instances can choose. */
export function definesProperties({ type }: DesignNode): boolean {
  return type === 'COMPONENT' || type === 'COMPONENT_SET';
}

/** Puts the definition in the place of the one with its id. */
export function replaceDefinition(graph: SceneGraph, owner: DesignNode, definition: ComponentPropertyDefinition): void {
  const definitions = owner.componentPropertyDefinitions.map((each) => (each.id === definition.id ? definition : each));
  graph.updateNode(owner.id, { componentPropertyDefinitions: definitions });
}

/** Who says what a layer with the property shows: the instance that it is in, or else its component or the set of that. */
export function propertyOwner(
  graph: SceneGraph,
  layer: DesignNode,
  propertyId: string,
  type: 'TEXT' | 'BOOLEAN',
): { owner: DesignNode; definition: ComponentPropertyDefinition } | undefined {
  const holder = graph.closest(layer.parentId ?? '', ({ type }) => type === 'COMPONENT' || type === 'INSTANCE');
  let definition: ComponentPropertyDefinition | undefined;
  const owner = graph.closest(holder?.id ?? '', (each) => {
    if ((each.type === 'INSTANCE') !== (holder?.type === 'INSTANCE')) return false;
    const definitions =
      each.type === 'INSTANCE' ? getComponentPropertyDefinitions(graph, each) : each.componentPropertyDefinitions;
    definition = definitions.find(({ id }) => id === propertyId);
    return definition !== undefined;
  });
  if (owner && definition) return { owner, definition };
  // An instance keeps what it chose when its component is deleted.
  const isChosen = holder?.type === 'INSTANCE' && Object.hasOwn(holder.componentPropertyAssignments, propertyId);
  return isChosen ? { owner: holder, definition: { id: propertyId, name: '', type, defaultValue: '' } } : undefined;
}
