import {
  type ComponentPropertyReference,
  type DesignNode,
  freeDoubledSlots,
  resolveComponent,
  type SceneGraph,
} from '#design/scene';
import { isBound } from './propertySources';

/**
 * A layer that came from elsewhere, by moving, pasting or detaching, goes on showing what it showed. It follows only properties that are there
 * and say the same: variants share theirs, and files have one value for all that follow a property. `from` is what offered them until now.
 */
export function keepShownValues(graph: SceneGraph, root: DesignNode, from?: DesignNode): void {
  const holder = propertyHolder(graph, root);
  if (holder) freeDoubledSlots(graph, root);
  if (holder && holder === from) return;
  const defaults = new Map(
    // What lies in the slot of an instance follows none of its properties.
    (holder?.type === 'COMPONENT' ? [graph.parentOf(holder), holder] : []).flatMap((each) =>
      (each?.componentPropertyDefinitions ?? []).map(({ id, type, defaultValue }) => [
        id,
        (type === 'INSTANCE_SWAP' && resolveComponent(graph, defaultValue)?.id) || defaultValue,
      ]),
    ),
  );
  const visit = (layer: DesignNode) => {
    const kept = layer.componentPropertyReferences.filter(({ propertyId, field }) => {
      // An instance could give its layer a variable instead.
      if (isBound(layer, field)) return false;
      // On its way from one component to another it keeps its properties.
      if (!holder) return true;
      const value = shownValue(layer, field);
      return defaults.has(propertyId) && (value === undefined || defaults.get(propertyId) === value);
    });
    if (kept.length < layer.componentPropertyReferences.length)
      graph.updateNode(layer.id, { componentPropertyReferences: kept });
    if (layer.type !== 'INSTANCE') for (const child of graph.getChildren(layer.id)) visit(child);
  };
  visit(root);
}

/** The component that the layer is a part of, or the instance that has it in a slot. */
export function propertyHolder(graph: SceneGraph, { parentId }: DesignNode): DesignNode | undefined {
  return graph.closest(parentId ?? '', ({ type }) => type === 'COMPONENT' || type === 'INSTANCE');
}

function shownValue(layer: DesignNode, field: ComponentPropertyReference['field']): string | undefined {
  if (field === 'TEXT') return layer.text;
  if (field === 'INSTANCE_SWAP') return layer.componentId ?? undefined;
  return field === 'VISIBLE' ? String(layer.visible) : undefined;
}
