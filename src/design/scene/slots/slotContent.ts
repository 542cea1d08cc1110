import { populateInstanceChildren } from '../components/copyIntoInstance';
import { cloneInstanceOverrides, type InstanceOverridesDraft } from '../components/InstanceOverrides';
import { instancesAround, linkOf } from '../components/links';
import { setOverrideFlag } from '../components/overrides';
import { followMainComponent } from '../components/standAlone';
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

/** Makes the slot's content the instance's own, which no longer follows the component's. */
export function claimSlotContent(graph: SceneGraph, { frame, instance, propertyId }: SlotContext): void {
  if (isSlotAssigned(graph, frame, propertyId)) return;
  const content = contentOf(graph, frame);
  for (const node of content) if (node.type === 'INSTANCE') followMainComponent(graph, node);
  const overrides = cloneInstanceOverrides(instance.instanceOverrides);
  for (const node of content) {
    overrides.descendants.delete(node.id);
    if (node.type === 'INSTANCE') takeOverrides(graph, overrides, node);
    else graph.updateNode(node.id, { componentId: null });
  }
  graph.updateNode(instance.id, {
    instanceOverrides: overrides,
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
}

/** Everything in the slot but what instances there hold. */
function contentOf(graph: SceneGraph, parent: DesignNode): DesignNode[] {
  return graph
    .getChildren(parent.id)
    .flatMap((child) => [child, ...(child.type === 'INSTANCE' ? [] : contentOf(graph, child))]);
}

/** What the outer instance changed in the nested one's layers becomes the nested one's own. */
function takeOverrides(graph: SceneGraph, outer: InstanceOverridesDraft, nested: DesignNode): void {
  const own = cloneInstanceOverrides(nested.instanceOverrides);
  for (const { node } of graph.flattenTree(nested.id)) {
    for (const [field, value] of outer.descendants.get(node.id) ?? []) {
      if (field !== 'sourceComponentId') setOverrideFlag(own, nested.id, node.id, field, value);
    }
    outer.descendants.delete(node.id);
  }
  graph.updateNode(nested.id, { instanceOverrides: own });
}
