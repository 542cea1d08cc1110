import {
  type DesignNode,
  findOwningComponent,
  getSlotEditContext,
  getSlotPropertyId,
  layersBelow,
  type SceneGraph,
} from '#design/scene';

/** A slot has one frame in its component. Copied beside that, or brought into what an instance has in a slot, it is a frame like any other. */
export function freeStraySlots(graph: SceneGraph, root: DesignNode): void {
  if (root.type === 'INSTANCE') return;
  const isOwnContent = getSlotEditContext(graph, root.parentId ?? '').kind === 'slot';
  const component = findOwningComponent(graph, root);
  const layers = component ? layersBelow(graph, component.id) : [];
  for (const node of [root, ...layersBelow(graph, root.id)]) {
    const propertyId = getSlotPropertyId(node);
    const isStray = isOwnContent || layers.filter((each) => getSlotPropertyId(each) === propertyId).length > 1;
    if (!propertyId || !isStray) continue;
    const componentPropertyReferences = node.componentPropertyReferences.filter(
      ({ field }) => field !== 'SLOT_CONTENT',
    );
    graph.updateNode(node.id, { componentPropertyReferences });
  }
}
