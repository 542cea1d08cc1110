import { newPropertyId } from '../components/componentProperties';
import { layersBelow } from '../components/layersBelow';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { getSlotPropertyId, instanceAround } from './slotFrames';
import { createSlotProperty } from './slotProperties';

/**
 * Makes an instance a frame of its own. Where it lies in a component, instances of that may have put something into its slots: these become slots
 * of the component itself, so that it stays.
 */
export function detachKeepingSlots(graph: SceneGraph, instance: DesignNode): void {
  const copies = copiesOf(graph, instance);
  const slots = layersBelow(graph, instance.id).map((frame) => {
    const propertyId = getSlotPropertyId(frame) ?? '';
    const filled = copies.filter((copy) => Object.hasOwn(copy.componentPropertyAssignments, propertyId));
    return { frame, holders: new Set(filled.flatMap((copy) => instanceAround(graph, copy) ?? [])) };
  });
  graph.detachInstance(instance.id);
  for (const { frame, holders } of slots) {
    const slot = holders.size ? createSlotProperty(graph, frame.id, newPropertyId()) : null;
    if (!slot) continue;
    for (const { id, componentPropertyAssignments } of holders)
      graph.updateNode(id, { componentPropertyAssignments: { ...componentPropertyAssignments, [slot.id]: '' } });
  }
}

/** In instances of the component around, and in those of components that hold such instances. */
function copiesOf(graph: SceneGraph, model: DesignNode): DesignNode[] {
  return graph.getInstances(model.id).flatMap((copy) => [copy, ...copiesOf(graph, copy)]);
}
