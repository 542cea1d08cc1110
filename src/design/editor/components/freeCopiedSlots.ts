import { type DesignNode, findOwningComponent, getSlotPropertyId, layersBelow, type SceneGraph } from '#design/scene';

/** A slot has one frame in its component: a copy beside the original is a frame like any other. */
export function freeCopiedSlots(graph: SceneGraph, copy: DesignNode): void {
  const component = findOwningComponent(graph, copy);
  if (!component) return;
  const layers = layersBelow(graph, component.id);
  for (const node of [copy, ...layersBelow(graph, copy.id)]) {
    const propertyId = getSlotPropertyId(node);
    if (!propertyId || layers.filter((each) => getSlotPropertyId(each) === propertyId).length < 2) continue;
    const componentPropertyReferences = node.componentPropertyReferences.filter(
      ({ field }) => field !== 'SLOT_CONTENT',
    );
    graph.updateNode(node.id, { componentPropertyReferences });
  }
}
