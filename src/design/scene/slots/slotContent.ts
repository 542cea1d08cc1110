import { populateInstanceChildren } from '../components/copyIntoInstance';
import { followMainComponent, ownContent } from '../components/followMainComponent';
import { layersBelow } from '../components/layersBelow';
import { instancesAround, linkOf } from '../components/links';
import { applyPropertyValues } from '../components/propertyValues';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { getSlotPropertyId, instanceAround, isSlotAssigned } from './slotFrames';

/** How a node can be edited: as content of an instance's slot, not at all inside an instance, or freely. */
export type SlotEditContext =
  | ({ readonly kind: 'slot' } & SlotContext)
  | { readonly kind: 'locked'; readonly instance: DesignNode }
  | { readonly kind: 'free' };

export interface SlotContext {
  readonly frame: DesignNode;
  readonly instance: DesignNode;
  readonly propertyId: string;
}

export function getSlotEditContext(graph: SceneGraph, nodeId: string): SlotEditContext {
  const node = graph.closest(nodeId, (each) => getSlotPropertyId(each) !== undefined || each.type === 'INSTANCE');
  if (!node) return { kind: 'free' };
  const propertyId = getSlotPropertyId(node);
  if (propertyId === undefined) return { kind: 'locked', instance: node };
  const instance = instanceAround(graph, node);
  return instance ? { kind: 'slot', frame: node, instance, propertyId } : { kind: 'free' };
}

/** Whether the layer is part of what an instance shows. It lies there as in the component. */
export function isPlacedByComponent(graph: SceneGraph, { parentId }: DesignNode): boolean {
  return parentId !== null && getSlotEditContext(graph, parentId).kind === 'locked';
}

/** Makes the slot's content the instance's own, which no longer follows the component's. */
export function claimSlotContent(graph: SceneGraph, { frame, instance, propertyId }: SlotContext): void {
  if (isSlotAssigned(graph, frame, propertyId)) return;
  for (const node of layersBelow(graph, frame.id)) {
    // Neither the component nor what it offers says any more how the slot's layers look.
    if (node.componentPropertyReferences.length) graph.updateNode(node.id, { componentPropertyReferences: [] });
    if (node.type === 'INSTANCE') followMainComponent(graph, node);
    else graph.updateNode(node.id, { componentId: null });
  }
  ownContent(graph, frame);
  graph.updateNode(instance.id, {
    componentPropertyAssignments: { ...instance.componentPropertyAssignments, [propertyId]: '' },
  });
}

export function clearSlotContent(graph: SceneGraph, context: SlotContext): void {
  claimSlotContent(graph, context);
  for (const { id } of graph.getChildren(context.frame.id)) graph.deleteNode(id);
}

/** Gives the slot the component's content back. */
export function resetSlotContent(graph: SceneGraph, { frame, instance, propertyId }: SlotContext): void {
  for (const { id } of graph.getChildren(frame.id)) graph.deleteNode(id);
  const { [propertyId]: _content, ...componentPropertyAssignments } = instance.componentPropertyAssignments;
  graph.updateNode(instance.id, { componentPropertyAssignments });
  const source = graph.getNode(linkOf(frame, instancesAround(graph, frame)) ?? '');
  if (source) populateInstanceChildren(graph, frame, source);
  for (const child of graph.getChildren(frame.id)) applyPropertyValues(graph, child);
}
