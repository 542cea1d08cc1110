import {
  type ComponentPropertyDefinition,
  getComponentPropertyDefinitions,
  type SceneGraph,
  setInstancePropertyValue,
} from '#design/scene';

/** Shows or hides a layer of an instance by the property that it follows, with all others that do; false when it follows none. */
export function setLinkedVisibility(graph: SceneGraph, nodeId: string, visible: boolean): boolean {
  const node = graph.getNode(nodeId);
  const link = node?.componentPropertyReferences.find(({ field }) => field === 'VISIBLE');
  if (!node?.parentId || !link) return false;
  let definition: ComponentPropertyDefinition | undefined;
  const instance = graph.closest(node.parentId, (each) => {
    definition = getComponentPropertyDefinitions(graph, each).find(({ id }) => id === link.propertyId);
    return definition !== undefined;
  });
  if (!instance || definition?.type !== 'BOOLEAN') return false;
  setInstancePropertyValue(graph, instance.id, definition, String(visible));
  return true;
}
