import { type DesignNode, findOwningComponent, getSlotPropertyId, layersBelow, type SceneGraph } from '#design/scene';

/** A slot has one frame in its component: one that comes beside it, from a variant or as a copy, is a frame like any other. */
export function freeDoubledSlots(graph: SceneGraph, root: DesignNode): void {
  const component = findOwningComponent(graph, root);
  const slots = [root, ...layersBelow(graph, root.id)].filter((node) => getSlotPropertyId(node));
  if (!component || !slots.length) return;
  const layers = layersBelow(graph, component.id);
  for (const node of slots) {
    const propertyId = getSlotPropertyId(node);
    if (layers.filter((each) => getSlotPropertyId(each) === propertyId).length < 2) continue;
    const componentPropertyReferences = node.componentPropertyReferences.filter(
      ({ field }) => field !== 'SLOT_CONTENT',
    );
    graph.updateNode(node.id, { componentPropertyReferences });
  }
}
