import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { isSlotAssigned } from '../slots/slotFrames';
import { followMainComponent } from './followMainComponent';

/** The instances that follow the component by way of an instance that they no longer have to do with. */
export function strayInstances(graph: SceneGraph, componentId: string): DesignNode[] {
  const strays: DesignNode[] = [];
  const visit = (model: DesignNode) => {
    for (const copy of graph.getInstances(model.id)) {
      if (!isReached(graph, copy, model)) strays.push(copy);
      visit(copy);
    }
  };
  for (const instance of graph.getInstances(componentId)) visit(instance);
  return strays;
}

/** A copy of an instance out of another one follows its component itself from now on, unless what lies around the copy follows, too. */
export function releaseCopy(graph: SceneGraph, copy: DesignNode): void {
  const model = graph.getNode(copy.componentId ?? '');
  if (model?.type === 'INSTANCE' && !isReached(graph, copy, model)) followMainComponent(graph, copy);
}

/** Before an instance is deleted with the node `leavingId`: copies that would hear of their component no more come to follow that itself. */
export function releaseCopies(graph: SceneGraph, model: DesignNode, leavingId: string): void {
  const isLeaving = (id: string) => graph.isDescendant(id, leavingId);
  for (const copy of graph.getInstances(model.id)) {
    if (!isLeaving(copy.id) && !isReached(graph, copy, model, isLeaving)) followMainComponent(graph, copy);
  }
}

/** Whether some instance around the copy follows what holds the model, so that its sync brings all that happens to the model to the copy. */
function isReached(
  graph: SceneGraph,
  copy: DesignNode,
  model: DesignNode,
  isLeaving?: (id: string) => boolean,
): boolean {
  // What an instance has put into a slot itself follows nothing around it.
  for (let around = graph.parentOf(copy); around && !isSlotAssigned(graph, around); around = graph.parentOf(around)) {
    const { type, componentId } = around;
    if (type !== 'INSTANCE' || componentId === null || isLeaving?.(componentId)) continue;
    if (graph.isDescendant(model.id, componentId)) return true;
  }
  return false;
}
