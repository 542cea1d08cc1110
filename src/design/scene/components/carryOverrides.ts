/*
 * Pairs the layers of two places in instances and copies overrides from one side to the other,
 * then does the same for the children of each pair. For a pair of one type, the override records
 * are written first, on the surrounding instances and on the heir itself; a swapped component and
 * property assignments follow, and the field values and variable bindings come last. The names
 * gathered from the records decide which values and bindings are copied.
 */
import { isDeepEqual } from '#basics';
import type { SceneGraph } from '../document/SceneGraph';
import { withStyleIds } from '../document/writeNode';
import { cloneField } from '../nodes/cloneNodeFields';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { isSlotAssigned } from '../slots/slotFrames';
import { boundFieldOf } from './bindingNames';
import { editOverrides } from './editOverrides';
import { aroundChildrenOf, sourceNameOf } from './links';
import { definitionHolders } from './mainComponent';
import { pairLayers } from './pairLayers';
import { OVERRIDABLE_FIELDS } from './syncFields';

/** Layers beside each other in an instance, with the instances that hold them, the nearest first. */
export interface LayersInInstance {
  readonly layers: readonly DesignNode[];
  readonly around: readonly DesignNode[];
}

/** Brings what was changed in some layers of an instance to those that take their place. */
export function carryOverrides(graph: SceneGraph, from: LayersInInstance, to: LayersInInstance): void {
  const [layers, newLayers] = [from, to].map(({ layers, around }) =>
    layers.map((layer) => ({ layer, type: layer.type, name: sourceNameOf(graph, layer, around) })),
  );
  for (const [{ layer }, { layer: heir }] of pairLayers(layers, newLayers)) {
    // A pair of different types passes on nothing of its own, but its children are still paired.
    if (heir.type === layer.type) carryLayer(graph, layer, from.around, heir, to.around);
    // What an instance has put into a slot goes its own way.
    if (isSlotAssigned(graph, layer)) continue;
    // The heir's children are read only now, after carryLayer may have swapped its component, so
    // the layers are paired with those it has since.
    carryOverrides(graph, layersIn(graph, layer, from.around), layersIn(graph, heir, to.around));
  }
}

function layersIn(graph: SceneGraph, node: DesignNode, around: readonly DesignNode[]): LayersInInstance {
  return { layers: graph.getChildren(node.id), around: aroundChildrenOf(node, around) };
}

function carryLayer(
  graph: SceneGraph,
  layer: DesignNode,
  around: readonly DesignNode[],
  heir: DesignNode,
  aroundHeir: readonly DesignNode[],
): void {
  const names = new Set<string>();
  let isSwapped = false;
  // Positions are matched from the outer end. With three instances around the layer and two around
  // the heir, k = 2 and k = 1 reach the heir's last and first, while k = 0 finds none and falls
  // back to the nearest.
  for (const [k, { instanceOverrides }] of around.entries()) {
    const fields = instanceOverrides.descendants.get(layer.id);
    if (fields?.has('componentId')) isSwapped = true;
    const kept = withoutSwap(fields);
    if (!kept.size) continue;
    for (const name of kept.keys()) names.add(name);
    // Both lists end with the same instances.
    editOverrides(graph, aroundHeir.at(k - around.length) ?? aroundHeir[0], ({ descendants }) => {
      // Carried fields win over those the heir already had under the same name; its others stay.
      descendants.set(heir.id, new Map([...(descendants.get(heir.id) ?? []), ...kept]));
    });
  }
  if (layer.type === 'INSTANCE') {
    const own = withoutSwap(layer.instanceOverrides.self);
    for (const name of own.keys()) names.add(name);
    if (own.size) {
      editOverrides(graph, heir, ({ self }) => {
        for (const [name, value] of own) self.set(name, value);
      });
    }
    // Only a swap recorded by a surrounding instance is repeated. It comes before the assignments
    // and values, so that these are laid over the new component.
    if (isSwapped && layer.componentId) graph.swapInstanceComponent(heir.id, layer.componentId);
    carryAssignments(graph, layer, heir);
  }
  const changes = { ...keptValues(layer, heir, names), ...keptBindings(layer, heir, names) };
  if (Object.keys(changes).length) graph.updateNode(heir.id, withStyleIds(heir, changes));
}

/** Which component a nested instance shows is told by swapping it. */
function withoutSwap(fields: ReadonlyMap<string, unknown> | undefined): Map<string, unknown> {
  return new Map([...(fields ?? [])].filter(([name]) => name !== 'componentId' && name !== 'sourceComponentId'));
}

/**
 * Values are read from the layer itself, since an override often says only that a field was
 * changed. Names outside OVERRIDABLE_FIELDS, such as those of single bindings, are passed over
 * here.
 */
function keptValues(layer: DesignNode, heir: DesignNode, names: ReadonlySet<string>): NodeChanges {
  // The mode that the heir will end up with: the layer's if that is carried too, else its own.
  // With "HEIGHT", a changed width is still carried but the height is not.
  const { textAutoResize } = names.has('textAutoResize') ? layer : heir;
  // Sizes that follow the letters are found anew, in the place that the new text has.
  const isDerived = (field: string) =>
    heir.type === 'TEXT' &&
    ((field === 'width' && textAutoResize === 'WIDTH_AND_HEIGHT') ||
      (field === 'height' && (textAutoResize === 'WIDTH_AND_HEIGHT' || textAutoResize === 'HEIGHT')));
  const fields = OVERRIDABLE_FIELDS.filter(
    (field) =>
      field !== 'boundVariables' && names.has(field) && !isDerived(field) && !isDeepEqual(layer[field], heir[field]),
  );
  return Object.fromEntries(fields.map((field) => [field, cloneField(field, layer[field])]));
}

function keptBindings(layer: DesignNode, heir: DesignNode, names: ReadonlySet<string>): NodeChanges {
  const named = [...names].flatMap((name) => boundFieldOf(name) ?? []);
  // Names of single bindings take precedence: with both "boundVariables" and
  // "boundVariables/width" present, only width is carried. The plain name alone carries them all.
  const isKept = (field: string) => (named.length ? named.includes(field) : names.has('boundVariables'));
  // A kept field comes from the layer alone, even when it is unbound there. If width is kept, a
  // layer without bindings turns the heir's width and height into height only.
  const merge = <Value>(own: Readonly<Record<string, Value>>, others: Readonly<Record<string, Value>>) =>
    Object.fromEntries([
      ...Object.entries(others).filter(([field]) => !isKept(field)),
      ...Object.entries(own).filter(([field]) => isKept(field)),
    ]);
  const boundVariables = merge(layer.boundVariables, heir.boundVariables);
  if (isDeepEqual(boundVariables, heir.boundVariables)) return {};
  // The scales are merged by the same choice of fields, so they stay in step with the bindings.
  return { boundVariables, variableBindingScales: merge(layer.variableBindingScales, heir.variableBindingScales) };
}

/** Slots aside, whose content moves instead. */
function carryAssignments(graph: SceneGraph, layer: DesignNode, heir: DesignNode): void {
  const definitions = definitionHolders(graph, layer).flatMap((holder) => holder.componentPropertyDefinitions);
  const slotIds = new Set(definitions.filter(({ type }) => type === 'SLOT').map(({ id }) => id));
  // What the layer chose wins over the heir's choice for the same property, and the heir's other
  // choices stay. An id that no definition lists is carried as well.
  const chosen = Object.entries(layer.componentPropertyAssignments).filter(([id]) => !slotIds.has(id));
  const componentPropertyAssignments = { ...heir.componentPropertyAssignments, ...Object.fromEntries(chosen) };
  if (!isDeepEqual(componentPropertyAssignments, heir.componentPropertyAssignments)) {
    graph.updateNode(heir.id, { componentPropertyAssignments });
  }
}
