import type { SceneGraph } from '../document/SceneGraph';
import { fieldsWith } from '../fields/nodeFields';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { assignedSlots, placeSlotContents } from '../slots/carrySlotContents';
import { paintOfBinding } from '../variables/bindingFields';
import { boundFieldOf } from './bindingNames';
import { carryOverrides } from './carryOverrides';
import { canInstantiateInto } from './componentCycles';
import { populateInstanceChildren, scaledTo } from './copyIntoInstance';
import { followMainComponent } from './followMainComponent';
import { cloneInstanceOverrides } from './InstanceOverrides';
import { keptFields } from './keptFields';
import { instancesAround } from './links';
import { getOverrideValue, setOverrideFlag } from './overrides';
import { applyPropertyValues } from './propertyValues';
import { removedLayersOf } from './removedLayers';
import { changesOfSwappedInstance } from './syncedChanges';

export interface SwapOptions {
  /** Otherwise an instance that is called like its component takes the new one's name. */
  readonly keepName?: boolean | undefined;
}

/**
 * Lets the instance show another component. What was changed in its layers moves to those of the same name and type. Swapped back, it has
 * the same layers again that it had.
 */
export function swapInstanceComponent(
  graph: SceneGraph,
  instanceId: string,
  componentId: string,
  { keepName = false }: SwapOptions = {},
): void {
  const instance = graph.getNode(instanceId);
  const component = graph.getNode(componentId);
  if (instance?.type !== 'INSTANCE' || component?.type !== 'COMPONENT') return;
  if (instance.parentId !== null && !canInstantiateInto(graph, componentId, instance.parentId)) return;
  const [outer, ...others] = instancesAround(graph, instance);
  const around = outer ? [instance, outer, ...others] : [instance];
  takeName(graph, instance, around);
  if (outer) recordSwap(graph, outer, instance, componentId);
  // What was changed in the one that it follows until now counts as changed in it. It goes on lying as that one does.
  followMainComponent(graph, instance, (field) => !outer || !placeFields.has(field));
  const oldComponentId = instance.componentId;
  const oldLayers = graph.getChildren(instanceId);
  const slots = assignedSlots(graph, instance, oldLayers);
  const removedLayers = removedLayersOf(graph);
  removedLayers.during(() => {
    graph.updateNode(instanceId, changesOfSwap(graph, instance, component, keepName));
    const restored = removedLayers.restore(graph, instanceId, swapKey(componentId), instance);
    if (!restored) populateInstanceChildren(graph, instance, component);
    const old = new Set(oldLayers);
    const newLayers = graph.getChildren(instanceId).filter((layer) => !old.has(layer));
    carryOverrides(graph, { layers: oldLayers, around }, { layers: newLayers, around });
    placeSlotContents(graph, instance, newLayers, slots);
    removedLayers.remove(graph, instanceId, swapKey(oldComponentId), oldLayers, around);
    // The component may have changed since.
    if (restored) graph.syncInstance(instanceId);
    else for (const layer of newLayers) applyPropertyValues(graph, layer);
  });
}

/** The one that it follows may have got its name only now, in the same step. */
function takeName(graph: SceneGraph, instance: DesignNode, around: readonly DesignNode[]): void {
  const model = graph.getNode(instance.componentId ?? '');
  if (model?.type !== 'INSTANCE' || model.name === instance.name || keptFields(instance, around).names('name')) return;
  graph.updateNode(instance.id, { name: model.name });
}

/** What says how a layer lies among others, and whether it shows there. */
const placeFields: ReadonlySet<string> = new Set(fieldsWith('instances', 'layers').filter((field) => field !== 'name'));

/** Apart from the ids of layers, under which the instance's lost layers are remembered too. */
function swapKey(componentId: string | null): string {
  return `swapped from ${componentId}`;
}

function changesOfSwap(graph: SceneGraph, instance: DesignNode, component: DesignNode, keepName: boolean): NodeChanges {
  const oldComponent = graph.getNode(instance.componentId ?? '');
  const hasOwnName = oldComponent !== undefined && oldComponent.name !== instance.name;
  const changes = changesOfSwappedInstance(
    scaledTo(component, instance.componentScale),
    instance,
    keptFields(instance, []),
  );
  const { boundVariables = instance.boundVariables } = changes;
  return {
    ...changes,
    boundVariables: { ...boundVariables, ...returningBindings(graph, instance, component) },
    componentId: component.id,
    ...(!keepName && !hasOwnName && { name: component.name }),
  };
}

/** Variables that the instance gave to colours, and had no use for while it showed a component without these paints. */
function returningBindings(
  graph: SceneGraph,
  { instanceOverrides, boundVariables }: DesignNode,
  component: DesignNode,
): Record<string, string> {
  const bindings: Record<string, string> = {};
  for (const [name, id] of instanceOverrides.self) {
    const field = boundFieldOf(name) ?? '';
    const paint = paintOfBinding(field);
    if (!paint || boundVariables[field] || typeof id !== 'string' || !graph.variables.has(id)) continue;
    if (component[paint.list][paint.index]) bindings[field] = id;
  }
  return bindings;
}

/** Lets the instance around keep the choice, and remember which layer the swapped one stands for. */
function recordSwap(graph: SceneGraph, outer: DesignNode, instance: DesignNode, componentId: string): void {
  const instanceOverrides = cloneInstanceOverrides(outer.instanceOverrides);
  const link = getOverrideValue(instanceOverrides, outer.id, instance.id, 'sourceComponentId');
  if (typeof link !== 'string' && instance.componentId) {
    setOverrideFlag(instanceOverrides, outer.id, instance.id, 'sourceComponentId', instance.componentId);
  }
  setOverrideFlag(instanceOverrides, outer.id, instance.id, 'componentId', componentId);
  graph.updateNode(outer.id, { instanceOverrides });
}
