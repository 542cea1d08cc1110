import {
  type ComponentPropertyDefinition,
  chosenPropertyValue,
  type DesignNode,
  getComponentPropertyDefinitions,
  type SceneGraph,
  settlesProperty,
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
  const definitionOf = (each: DesignNode) => {
    const definitions =
      each.type === 'INSTANCE' ? getComponentPropertyDefinitions(graph, each) : each.componentPropertyDefinitions;
    return definitions.find(({ id }) => id === propertyId);
  };
  const owner = graph.closest(holder?.id ?? '', (each) => {
    if (holder?.type !== 'INSTANCE') return each.type !== 'INSTANCE' && definitionOf(each) !== undefined;
    return each.type === 'INSTANCE' && settlesProperty(graph, each, propertyId);
  });
  const definition = owner && definitionOf(owner);
  if (!owner || definition) return definition && { owner, definition };
  // An instance keeps what was chosen for it when its component is deleted.
  const isChosen = chosenPropertyValue(graph, owner, propertyId) !== undefined;
  return isChosen ? { owner, definition: { id: propertyId, name: '', type, defaultValue: '' } } : undefined;
}
