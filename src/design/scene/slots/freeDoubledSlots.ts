import { layersBelow } from '../components/layersBelow';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { getSlotPropertyId } from './slotFrames';
import { findOwningComponent } from './slotProperties';

/**
 * A slot has one frame in its component: one that comes beside it, from a variant or as a copy, is a frame like any other. Answers with those at
 * or below `root` that were slots until now.
 */
export function freeDoubledSlots(graph: SceneGraph, root: DesignNode): readonly DesignNode[] {
  const component = findOwningComponent(graph, root);
  // The slots in an instance belong to its own component.
  const below = root.type === 'INSTANCE' ? [] : layersBelow(graph, root.id);
  const slots = [root, ...below].filter((node) => getSlotPropertyId(node));
  if (!component || !slots.length) return [];
  const layers = layersBelow(graph, component.id);
  // Copies come after their originals.
  return slots.reverse().filter((node) => {
    const propertyId = getSlotPropertyId(node);
    if (layers.filter((each) => getSlotPropertyId(each) === propertyId).length < 2) return false;
    const componentPropertyReferences = node.componentPropertyReferences.filter(
      ({ field }) => field !== 'SLOT_CONTENT',
    );
    graph.updateNode(node.id, { componentPropertyReferences });
    return true;
  });
}
