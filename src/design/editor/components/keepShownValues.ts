import type { ComponentPropertyReference, DesignNode, SceneGraph } from '#design/scene';

/**
 * Variants share their properties, so a layer that comes from one into another, by pasting or by detaching, can follow a property that says
 * something else there. It goes on showing what it showed, and follows no more: files have one value for all that follow a property.
 */
export function keepShownValues(graph: SceneGraph, root: DesignNode): void {
  const component = graph.closest(root.parentId ?? '', ({ type }) => type === 'COMPONENT');
  if (!component) return;
  const set = graph.parentOf(component);
  const definitions = [...(set?.componentPropertyDefinitions ?? []), ...component.componentPropertyDefinitions];
  const defaults = new Map(definitions.map(({ id, defaultValue }) => [id, defaultValue]));
  const visit = (layer: DesignNode) => {
    const kept = layer.componentPropertyReferences.filter(({ propertyId, field }) => {
      const value = shownValue(layer, field);
      return value === undefined || (defaults.get(propertyId) ?? value) === value;
    });
    if (kept.length < layer.componentPropertyReferences.length)
      graph.updateNode(layer.id, { componentPropertyReferences: kept });
    if (layer.type !== 'INSTANCE') for (const child of graph.getChildren(layer.id)) visit(child);
  };
  visit(root);
}

function shownValue(layer: DesignNode, field: ComponentPropertyReference['field']): string | undefined {
  if (field === 'TEXT') return layer.text;
  return field === 'VISIBLE' ? String(layer.visible) : undefined;
}
