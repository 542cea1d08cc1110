import {
  type DesignNode,
  freeDoubledSlots,
  isSlotAssigned,
  removeUnusedComponents,
  type SceneGraph,
} from '#design/scene';
import { usedImages } from '../images/usedImages';

/** Mends what the studio itself has left in files. */
export function repairDesign(graph: SceneGraph): void {
  removeUnusedComponents(graph);
  repairDoubledSlots(graph);
  removeUnusedImages(graph);
}

/** Files once had all pictures that a design ever showed. */
function removeUnusedImages(graph: SceneGraph): void {
  const used = usedImages(graph);
  for (const hash of [...graph.images.keys()]) if (!used.has(hash)) graph.images.delete(hash);
}

/** Mends slots with two frames, which both show what an instance has put into the slot. The first one stays the slot, and the other shows what its component has there. */
function repairDoubledSlots(graph: SceneGraph): void {
  const nodes = [...graph.getAllNodes()];
  const components = nodes.filter(({ type }) => type === 'COMPONENT');
  const freed = components.flatMap(({ id }) =>
    graph
      .getChildren(id)
      .toReversed()
      .flatMap((child) => freeDoubledSlots(graph, child)),
  );
  for (let frames = freed; frames.length; ) {
    const ids = new Set(frames.map(({ id }) => id));
    frames = nodes.filter(({ componentId }) => componentId !== null && ids.has(componentId));
    for (const frame of frames)
      if (isSlotAssigned(graph, frame)) for (const { id } of graph.getChildren(frame.id)) graph.deleteNode(id);
  }
  const around = (ids: readonly string[]): DesignNode[] =>
    components.filter((component) => ids.some((id) => graph.isDescendant(id, component.id)));
  // Instances follow, and then those of the components that hold them.
  for (let changed = around(freed.map(({ id }) => id)); changed.length; ) {
    graph.syncInstancesTogether(changed.map(({ id }) => id));
    changed = around(changed.flatMap(({ id }) => graph.getInstances(id).map((instance) => instance.id)));
  }
}
