import { layersBelow, setInstancePropertyValue } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { propertyOwner, replaceDefinition } from './propertyDefinitions';

/**
 * Shows or hides a layer by the property that it follows, with all others that do: an instance chooses it, a component offers it to all.
 * False when it follows none.
 */
export function setLinkedVisibility(
  { graph }: Pick<EditorContext, 'graph'>,
  nodeId: string,
  visible: boolean,
): boolean {
  const node = graph.getNode(nodeId);
  const link = node?.componentPropertyReferences.find(({ field }) => field === 'VISIBLE');
  const found = node && link && propertyOwner(graph, node, link.propertyId, 'BOOLEAN');
  if (found?.definition.type !== 'BOOLEAN') return false;
  const { owner, definition } = found;
  if (owner.type === 'INSTANCE') setInstancePropertyValue(graph, owner.id, definition, String(visible));
  else {
    replaceDefinition(graph, owner, { ...definition, defaultValue: String(visible) });
    for (const { id, componentPropertyReferences } of layersBelow(graph, owner.id)) {
      const isLinked = componentPropertyReferences.some(
        ({ propertyId, field }) => propertyId === definition.id && field === 'VISIBLE',
      );
      if (isLinked) graph.updateNode(id, { visible });
    }
  }
  return true;
}
