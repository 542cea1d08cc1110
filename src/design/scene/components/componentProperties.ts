import type { NodeGraph } from '../document/NodeGraph';
import type { SceneGraph } from '../document/SceneGraph';
import { randomHex } from '../identifiers/randomValues';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { ComponentPropertyDefinition, ComponentPropertyReference } from './ComponentProperty';
import { canInstantiateInto } from './componentCycles';
import { cloneInstanceOverrides } from './InstanceOverrides';
import { layersBelow } from './layersBelow';
import { aroundChildrenOf, linkOf } from './links';
import { definitionHolders, findInstancesBelow, findMainComponent } from './mainComponent';
import { setOverrideFlag } from './overrides';
import { choosingInstance, settlesProperty } from './propertyValues';

export function newPropertyId(): string {
  return `prop:${randomHex(8)}`;
}

/**
 * What an instance lets choose: the properties of its component set, then those of its component. Variants of files have copies of their set's, which
 * their layers follow.
 */
export function getComponentPropertyDefinitions(graph: SceneGraph, node: DesignNode): ComponentPropertyDefinition[] {
  if (node.type !== 'INSTANCE') return [];
  const [own = [], ofSet = []] = definitionHolders(graph, node)
    .map(({ componentPropertyDefinitions }) => componentPropertyDefinitions)
    .reverse();
  const others = own.filter(({ id }) => !ofSet.some((each) => each.id === id));
  return [...new Set([...ofSet.map((each) => sameProperty(others, each) ?? each), ...others])];
}

/** What another component calls the same property. */
export function sameProperty(
  definitions: readonly ComponentPropertyDefinition[],
  { name, type }: ComponentPropertyDefinition,
): ComponentPropertyDefinition | undefined {
  return definitions.find((each) => each.name === name && each.type === type);
}

export type ComponentPropertyBlocker = 'not-in-component' | 'not-primary' | 'nothing-to-expose';

/** Why a nested instance can't show its properties on the component around it; null when it can. */
export function componentPropertyBlocker(graph: SceneGraph, node: DesignNode): ComponentPropertyBlocker | null {
  const holder =
    node.parentId === null ? undefined : graph.closest(node.parentId, ({ type }) => componentTypes.has(type));
  if (!holder) return 'not-in-component';
  if (holder.type === 'INSTANCE') return 'not-primary';
  const component = findMainComponent(graph, node);
  const showsOthers = component && findInstancesBelow(graph, component.id).some((each) => each.isExposedInstance);
  return showsOthers || getComponentPropertyDefinitions(graph, node).length ? null : 'nothing-to-expose';
}

const componentTypes: ReadonlySet<string> = new Set(['INSTANCE', 'COMPONENT', 'COMPONENT_SET']);

export interface PropertyUse {
  /** The layer in the instance. */
  readonly node: DesignNode;
  readonly field: ComponentPropertyReference['field'];
  /** The layer that it follows, which refers to the property. */
  readonly source: DesignNode;
}

/** The layers of an instance that follow one of its component's properties. */
export function findPropertyReferences(graph: NodeGraph, instance: DesignNode, propertyId: string): PropertyUse[] {
  if (instance.type !== 'INSTANCE') return [];
  const source = graph.getNode(instance.componentId ?? '');
  if (!source) return usesWithoutComponent(graph, instance, propertyId);
  const uses: PropertyUse[] = [];
  const visit = (sourceParent: DesignNode, parent: DesignNode, around: readonly DesignNode[]) => {
    const children = new Map<string, DesignNode>();
    for (const child of graph.getChildren(parent.id)) {
      const link = linkOf(child, around);
      // What was put into a slot follows nothing there, and may be there twice.
      if (!link || !sourceParent.childIds.includes(link)) continue;
      if (children.has(link)) throw new Error(`Ambiguous component-property target ${link}`);
      children.set(link, child);
    }
    for (const sourceChild of graph.getChildren(sourceParent.id)) {
      const node = children.get(sourceChild.id);
      if (!node) continue;
      const reference = sourceChild.componentPropertyReferences.find((each) => each.propertyId === propertyId);
      if (reference) uses.push({ node, field: reference.field, source: sourceChild });
      if (node.type !== 'INSTANCE' || !settlesProperty(graph, node, propertyId))
        visit(sourceChild, node, aroundChildrenOf(node, around));
    }
  };
  visit(source, instance, [instance]);
  return uses;
}

/** Once the component was deleted, the instance's own layers say what they follow. */
function usesWithoutComponent(graph: NodeGraph, instance: DesignNode, propertyId: string): PropertyUse[] {
  return layersBelow(graph, instance.id).flatMap((node) => {
    const reference = node.componentPropertyReferences.find((each) => each.propertyId === propertyId);
    if (!reference || choosingInstance(graph, node, propertyId) !== instance) return [];
    return { node, field: reference.field, source: node };
  });
}

/** Finds a component by its id, its set's id, or a key that it has in its file or library. */
export function resolveComponent(graph: SceneGraph, idOrKey: string): DesignNode | null {
  const node = graph.getNode(idOrKey);
  if (node?.type === 'COMPONENT') return node;
  if (node?.type === 'COMPONENT_SET') {
    return graph.getChildren(node.id).find(({ type }) => type === 'COMPONENT') ?? null;
  }
  for (const each of graph.getAllNodes()) {
    const keys = [each.componentKey, each.sourceLibraryKey, each.source.id];
    if (each.type === 'COMPONENT' && keys.includes(idOrKey)) return each;
  }
  return null;
}

/** Lets an instance choose. Answers with the component that a swap chose, or else the instance; null when nothing could be chosen. */
export function setInstancePropertyValue(
  graph: SceneGraph,
  instanceId: string,
  { id, type }: ComponentPropertyDefinition,
  value: string,
): DesignNode | null {
  const instance = graph.getNode(instanceId);
  if (instance?.type !== 'INSTANCE' || type === 'VARIANT') return null;
  const uses = findPropertyReferences(graph, instance, id);
  const component = type === 'INSTANCE_SWAP' ? resolveComponent(graph, value) : null;
  if (type === 'INSTANCE_SWAP' && !component) return null;
  if (component && !uses.every(({ node }) => canInstantiateInto(graph, component.id, node.parentId ?? ''))) return null;
  const chosen: [nodeId: string, fields: Record<string, unknown>][] = [];
  for (const { node, field, source } of uses) {
    const fields = valuesByType[type]?.(field, node, value);
    // A variable would soon take it back.
    for (const each of Object.keys(fields ?? {})) graph.unbindVariable(node.id, each);
    if (fields) graph.updateNode(node.id, fields);
    if (fields) chosen.push([node.id, { ...fields }]);
    if (component && field === 'INSTANCE_SWAP' && node.type === 'INSTANCE') {
      graph.swapInstanceComponent(node.id, component.id);
      chosen.push([node.id, { name: component.name, componentId: component.id, sourceComponentId: source.id }]);
    }
  }
  const instanceOverrides = cloneInstanceOverrides(instance.instanceOverrides);
  for (const [nodeId, fields] of chosen) {
    for (const [field, each] of Object.entries(fields)) {
      setOverrideFlag(instanceOverrides, instanceId, nodeId, field, each);
    }
  }
  graph.updateNode(instanceId, {
    instanceOverrides,
    componentPropertyAssignments: { ...instance.componentPropertyAssignments, [id]: component?.id ?? value },
  });
  return component ?? instance;
}

type PropertyValue = (
  field: ComponentPropertyReference['field'],
  node: DesignNode,
  value: string,
) => NodeChanges | undefined;

const valuesByType: Partial<Record<ComponentPropertyDefinition['type'], PropertyValue>> = {
  TEXT: (field, { type }, text) => (field === 'TEXT' && type === 'TEXT' ? { text } : undefined),
  BOOLEAN: (field, _node, value) => (field === 'VISIBLE' ? { visible: value === 'true' } : undefined),
};

/** With all that refers to the property, and all that instances chose for it. */
export function removeComponentProperty(graph: SceneGraph, ownerId: string, propertyId: string): boolean {
  const owner = graph.getNode(ownerId);
  if (owner?.type !== 'COMPONENT' && owner?.type !== 'COMPONENT_SET') return false;
  const definitions = owner.componentPropertyDefinitions.filter(({ id }) => id !== propertyId);
  graph.updateNode(ownerId, { componentPropertyDefinitions: definitions });
  // Instances in it can show other variants, which may have the property, too.
  for (const { id, componentPropertyReferences } of layersBelow(graph, ownerId)) {
    const references = componentPropertyReferences.filter((each) => each.propertyId !== propertyId);
    if (references.length < componentPropertyReferences.length) {
      graph.updateNode(id, { componentPropertyReferences: references });
    }
  }
  const components = owner.type === 'COMPONENT_SET' ? owner.childIds : [ownerId];
  for (const { id, componentPropertyAssignments } of components.flatMap((each) => graph.getInstances(each))) {
    if (!Object.hasOwn(componentPropertyAssignments, propertyId)) continue;
    const { [propertyId]: _removed, ...assignments } = componentPropertyAssignments;
    graph.updateNode(id, { componentPropertyAssignments: assignments });
  }
  return true;
}
