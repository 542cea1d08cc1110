import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { findSlotFrames, isSlotAssigned } from '../slots/slotFrames';
import { boundFieldOf, namesBindings } from './bindingNames';
import { editOverrides } from './editOverrides';
import { choiceInInstance } from './hasOwnValue';
import { layersBelow } from './layersBelow';
import { instancesAround, linkOf } from './links';
import { overridesOf, setOverrideFlag } from './overrides';
import { takeOverrides } from './takeOverrides';

/**
 * An instance inside another one follows its model, the instance inside that one's component. Once it has left, by copying or because the
 * outer one was detached, it has to follow the component itself, and what was changed in the model counts as changed in it. `isTaken` says of which
 * fields.
 */
export function followMainComponent(
  graph: SceneGraph,
  instance: DesignNode,
  isTaken: (field: string) => boolean = () => true,
): void {
  const visited = new Set<DesignNode>();
  let model = graph.getNode(instance.componentId ?? '');
  while (model?.type === 'INSTANCE' && !visited.has(model)) {
    visited.add(model);
    followModelOf(graph, instance, model, isTaken);
    model = graph.getNode(instance.componentId ?? '');
  }
}

/** Makes the instance a sibling of its model: what the model follows, and with the model's changes besides its own. */
function followModelOf(
  graph: SceneGraph,
  instance: DesignNode,
  model: DesignNode,
  isTaken: (field: string) => boolean,
): void {
  const layers = graph.flattenTree(instance.id).map(({ node }) => {
    const followed = graph.getNode(linkOf(node, instancesAround(graph, node)) ?? '');
    return { node, followed: followed && graph.isDescendant(followed.id, model.id) ? followed : undefined };
  });
  for (const fields of [changesFromOutside(graph, model, model), model.instanceOverrides.self])
    takeFields(graph, instance, instance, new Map([...fields].filter(([field]) => isTaken(field))));
  for (const { node, followed } of layers) if (followed) followLayerOf(graph, node, followed, model);
  chooseLike(graph, instance, model);
}

function chooseLike(graph: SceneGraph, copy: DesignNode, model: DesignNode): void {
  const followed = findSlotFrames(graph, copy).filter((frame) => !isSlotAssigned(graph, frame));
  graph.updateNode(copy.id, { componentId: model.componentId, ...assignmentsOf(graph, model, copy) });
  for (const frame of followed) if (isSlotAssigned(graph, frame)) ownContent(graph, frame);
}

/** What lies in the slot is the instance's own now. Instances in there keep themselves what those around have changed in them. */
export function ownContent(graph: SceneGraph, frame: DesignNode): void {
  const content = graph.flattenTree(frame.id).map(({ node }) => node);
  const nested = layersBelow(graph, frame.id).filter(({ type }) => type === 'INSTANCE');
  for (const around of instancesAround(graph, frame)) {
    const { descendants } = around.instanceOverrides;
    if (!content.some(({ id }) => descendants.has(id))) continue;
    for (const instance of nested) takeOverrides(graph, around.instanceOverrides, instance);
    editOverrides(graph, around, (overrides) => {
      for (const { id } of content) overrides.descendants.delete(id);
    });
  }
}

/** What was chosen for the model, and what the copy has chosen itself or shows otherwise by now. */
function assignmentsOf(
  graph: SceneGraph,
  model: DesignNode,
  copy: DesignNode,
): Pick<DesignNode, 'componentPropertyAssignments'> {
  const own = copy.componentPropertyAssignments;
  const chosen = new Map(Object.entries(model.componentPropertyAssignments).filter(([id]) => !Object.hasOwn(own, id)));
  const shown = new Map<string, Set<string>>();
  for (const { componentPropertyReferences, text, visible } of layersBelow(graph, copy.id))
    for (const { propertyId, field } of componentPropertyReferences) {
      if (!chosen.has(propertyId) || (field !== 'TEXT' && field !== 'VISIBLE')) continue;
      shown.set(propertyId, (shown.get(propertyId) ?? new Set()).add(field === 'TEXT' ? text : String(visible)));
    }
  for (const [id, [value, ...others]] of shown) {
    // Where layers show different things, each keeps its own.
    if (others.length) chosen.delete(id);
    else chosen.set(id, value);
  }
  return { componentPropertyAssignments: { ...Object.fromEntries(chosen), ...own } };
}

function followLayerOf(graph: SceneGraph, layer: DesignNode, followed: DesignNode, model: DesignNode): void {
  const around = instancesAround(graph, followed);
  const insideModel = around.slice(0, around.indexOf(model) + 1);
  const fields = new Map(
    insideModel.flatMap((each) => [...(each.instanceOverrides.descendants.get(followed.id) ?? [])]),
  );
  const link = linkOf(followed, around);
  const [holder] = instancesAround(graph, layer);
  const isSwapped = overridesOf(holder.instanceOverrides, holder.id, layer.id)?.has('componentId') ?? false;
  takeFields(graph, holder, layer, changesFromOutside(graph, followed, model));
  takeFields(graph, holder, layer, fields);
  if (layer.type === 'INSTANCE') takeFields(graph, layer, layer, followed.instanceOverrides.self);
  if (isSwapped) {
    editOverrides(graph, holder, (overrides) => {
      setOverrideFlag(overrides, holder.id, layer.id, 'sourceComponentId', link);
    });
  } else {
    // What the model shows there may itself have been swapped.
    chooseLike(graph, layer, followed);
  }
}

/** What the instances around the model changed in it, which counts before its own changes. Their links lead to their own components. */
function changesFromOutside(graph: SceneGraph, layer: DesignNode, model: DesignNode): ReadonlyMap<string, unknown> {
  const fields = instancesAround(graph, model).flatMap((each) => [
    ...(each.instanceOverrides.descendants.get(layer.id) ?? []),
  ]);
  return new Map(fields.filter(([field]) => field !== 'componentId' && field !== 'sourceComponentId'));
}

function takeFields(
  graph: SceneGraph,
  holder: DesignNode,
  layer: DesignNode,
  fields: ReadonlyMap<string, unknown>,
): void {
  const known = overridesOf(holder.instanceOverrides, holder.id, layer.id);
  const free = [...fields].filter(([name]) => !known?.has(name) && !isChosenOtherwise(graph, layer, name));
  // Without the names of those that were changed it would mean all variables of the layer.
  const isAlone = namesBindings(fields.keys()) && !namesBindings(free.map(([name]) => name));
  const taken = isAlone ? free.filter(([name]) => name !== 'boundVariables') : free;
  if (!taken.length) return;
  const outer = instancesAround(graph, holder).map((each) => each.instanceOverrides.descendants.get(layer.id));
  editOverrides(graph, holder, (overrides) => {
    for (const [field, value] of taken) {
      // What was typed there stands in all instances around it, or a file would say both.
      const typed = field === 'text' ? outer.find((each) => each?.has(field))?.get(field) : undefined;
      setOverrideFlag(overrides, holder.id, layer.id, field, typed ?? value);
    }
  });
}

/** Whether the instances around the layer gave it a value where this names a variable, or the other way round. */
function isChosenOtherwise(graph: SceneGraph, layer: DesignNode, name: string): boolean {
  const field = boundFieldOf(name) ?? name;
  const choice = choiceInInstance(graph, layer, field);
  return choice !== undefined && choice !== (field === name ? 'value' : 'variable');
}
