import { isDeepEqual } from '#basics';
import { type ComponentPropertyType, typeOfPropertyField } from '../components/ComponentProperty';
import type { NodeGraph } from '../document/NodeGraph';
import { fieldsWith } from '../fields/nodeFields';
import { styleFields } from '../fields/styleFields';
import { agreesOn } from '../nodes/agreesOn';
import type { DesignNode } from '../nodes/DesignNode';
import { libraryKey } from '../variables/libraryKey';
import { getActiveModeId, isAlias } from '../variables/resolveVariable';
import type { Variable, VariableValue } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { addVariable } from '../variables/variables';
import { joinHiddenComponents, joinKnownComponents } from './joinKnownComponents';
import { nodeReferences } from './nodeReferences';
import { remapNodeForTransfer } from './remapNodeForTransfer';
import { remapVariableResources } from './remapVariableResources';
import { removeTransferred } from './revertTransfer';
import { keyOfStyle, setStyleKey } from './styleKeys';
import { mapsWithin } from './TransferMaps';
import type { TransferPlan } from './TransferPlan';

/**
 * Has nodes that were just transferred follow the variables, shared styles and components that the document has from the same place, as long as these still
 * say the same. Their own ones go. Those that stay beside others of the same key lose it, since files would take both for one.
 */
export function joinKnownResources(graph: NodeGraph, plan: TransferPlan): void {
  followKnown(graph, plan);
  replaceHidden(graph, plan);
}

/** Layers that came before their components follow those that arrive now. The hidden ones that they had brought along go. */
function replaceHidden(graph: NodeGraph, plan: TransferPlan): void {
  const toItself = (id: string) => id;
  const [node, property] = [new OpenMap(toItself), new OpenMap(toItself)];
  const others = new OpenMap(toItself);
  const maps = {
    variable: others,
    collection: others,
    mode: others,
    style: others,
    node,
    property,
    propertyTypes: new OpenMap<ComponentPropertyType>(() => 'TEXT', typesOfProperties(graph)),
  };
  const replaced = joinHiddenComponents(graph, plan, maps);
  if (!replaced.size) return;
  const pages = new Set([...replaced].map((id) => graph.pageOf(id)));
  const isConcerned = (id: string) => replaced.has(id) || maps.property.has(id);
  for (const each of [...graph.getAllNodes()])
    if (!replaced.has(each.id) && nodeReferences(each).some(isConcerned)) refer(graph, each, maps);
  for (const id of replaced) graph.deleteNode(id);
  for (const id of pages) if (id && !graph.getNode(id)?.childIds.length) graph.deleteNode(id);
}

/** Answers for what it doesn't have, too. */
class OpenMap<Value> extends Map<string, Value> {
  readonly #otherwise: (id: string) => Value;

  constructor(otherwise: (id: string) => Value, entries: readonly (readonly [string, Value])[] = []) {
    super(entries);
    this.#otherwise = otherwise;
  }

  override get(id: string): Value {
    return super.get(id) ?? this.#otherwise(id);
  }
}

function typesOfProperties(graph: NodeGraph): (readonly [string, ComponentPropertyType])[] {
  return [...graph.getAllNodes()].flatMap((node) => [
    ...node.componentPropertyReferences.map(
      ({ propertyId, field }) => [propertyId, typeOfPropertyField[field]] as const,
    ),
    ...node.componentPropertyDefinitions.map(({ id, type }) => [id, type] as const),
  ]);
}

function followKnown(graph: NodeGraph, plan: TransferPlan): void {
  const own = mapsWithin(plan);
  const maps = {
    ...own,
    variable: new Map(own.variable),
    collection: new Map(own.collection),
    mode: new Map(own.mode),
    style: new Map(own.style),
    node: new Map(own.node),
    property: new Map(own.property),
  };
  const known = [...graph.variableCollections.values()].filter(({ id }) => !own.collection.has(id));
  const knownVariables = [...graph.variables.values()].filter(({ id }) => !own.variable.has(id));
  const styles = [...graph.getAllNodes()].filter(({ id, sharedStyleType }) => sharedStyleType && !own.node.has(id));
  const keys = new Set([...known, ...knownVariables].map(({ key }) => key));

  const collections = plan.collections.filter((collection) => {
    const other = known.find((each) => isSameCollection(graph, each, collection));
    const pairs = other && pairVariables(graph, collection, other);
    if (!pairs) return false;
    maps.collection.set(collection.id, other.id);
    for (const [k, { modeId }] of collection.modes.entries()) maps.mode.set(modeId, other.modes[k].modeId);
    for (const [variable, same] of pairs) maps.variable.set(variable.id, same.id);
    return true;
  });
  const nodes = plan.nodes.filter(({ id }) => {
    const style = graph.getNode(id);
    const key = style?.sharedStyleType && keyOfStyle(style);
    const ofKey = key ? styles.filter((each) => keyOfStyle(each) === key) : [];
    if (!style?.source.id || !ofKey.length) return false;
    const same = ofKey.find((each) => isSameStyle(each, style, maps.variable));
    if (same?.source.id) maps.style.set(style.source.id, same.source.id);
    else setStyleKey(graph, style, undefined);
    return same !== undefined;
  });
  const components = joinKnownComponents(graph, plan, maps);

  removeTransferred(graph, { nodes, variables: plan.variables, collections });
  const withoutTakenKey = <Resource extends Variable | VariableCollection>(resource: Resource): Resource => {
    const { key, version: _version, ...rest } = resource;
    return key && keys.has(key) ? (rest as Resource) : resource; // both are optional
  };
  for (const { id } of plan.collections) {
    const collection = graph.variableCollections.get(id);
    if (collection) graph.variableCollections.set(id, withoutTakenKey(collection));
  }
  for (const variable of remapVariableResources(plan.variables, plan.collections, maps).variables)
    if (own.variable.has(variable.id)) addVariable(graph, withoutTakenKey(variable));
  if (!collections.length && !nodes.length && !components.length) return;
  const left = new Set(components);
  for (const node of plan.nodes) if (!left.has(node)) refer(graph, graph.getNode(node.id), maps);
  removeTransferred(graph, { nodes: components, variables: [], collections: [] });
  for (const id of plan.dependencyPageIds) if (!graph.getNode(id)?.childIds.length) graph.deleteNode(id);
}

function refer(graph: NodeGraph, node: DesignNode | undefined, maps: Parameters<typeof remapNodeForTransfer>[1]): void {
  if (!node) return;
  const remapped = remapNodeForTransfer(node, maps);
  const changed = referring.filter((field) => !isDeepEqual(remapped[field], node[field]));
  const changes = Object.fromEntries([...changed, 'source' as const].map((field) => [field, remapped[field]]));
  if (changed.length) graph.restoreNodeProperties(node.id, changes, []);
}

const referring = fieldsWith('refers', true);

/** Whether both came from the same place, have the same name and modes, and show the same one of these. */
function isSameCollection(graph: NodeGraph, ...both: readonly [VariableCollection, VariableCollection]): boolean {
  const [known, own] = both.map((collection) => {
    const { id, name, modes } = collection;
    const shown = modes.findIndex(({ modeId }) => modeId === getActiveModeId(graph, id));
    return [libraryKey('collection', collection), name, shown, ...modes.map((mode) => mode.name)];
  });
  return isDeepEqual(known, own);
}

/** Each variable with the one that it is in the other collection, as far as that has it; nothing when one of them says something else there. */
function pairVariables(
  graph: NodeGraph,
  collection: VariableCollection,
  known: VariableCollection,
): (readonly [Variable, Variable])[] | undefined {
  const variablesOf = ({ variableIds }: VariableCollection) =>
    variableIds.flatMap((id) => graph.variables.get(id) ?? []);
  const others = new Map(variablesOf(known).map((variable) => [libraryKey('variable', variable), variable]));
  const pairs = variablesOf(collection).flatMap((variable) => {
    const other = others.get(libraryKey('variable', variable));
    return other ? [[variable, other] as const] : [];
  });
  return pairs.every(([variable, other]) => saysSame(graph, variable, other)) ? pairs : undefined;
}

/** Whether two variables have the same name and values, also through others. */
function saysSame(graph: NodeGraph, a: Variable, b: Variable, around: readonly Variable[] = []): boolean {
  if (around.includes(a)) return true;
  const isSame = (value: VariableValue | undefined, other: VariableValue | undefined) => {
    if (value === undefined || other === undefined || !isAlias(value) || !isAlias(other))
      return isDeepEqual(value, other);
    const [target, otherTarget] = [value, other].map(({ aliasId }) => graph.variables.get(aliasId));
    return target && otherTarget ? saysSame(graph, target, otherTarget, [...around, a]) : target === otherTarget;
  };
  const [values, others] = [a, b].map((each) => valuesInOrder(graph, each));
  return (
    agreesOn(['name', 'type'], a, b) &&
    values.length === others.length &&
    values.every((each, k) => isSame(each, others[k]))
  );
}

function valuesInOrder(graph: NodeGraph, { collectionId, valuesByMode }: Variable): (VariableValue | undefined)[] {
  return graph.variableCollections.get(collectionId)?.modes.map(({ modeId }) => valuesByMode[modeId]) ?? [];
}

function isSameStyle(known: DesignNode, style: DesignNode, variables: ReadonlyMap<string, string>): boolean {
  const bindings = Object.entries(style.boundVariables).map(([field, id]) => [field, variables.get(id)]);
  return agreesOn(lookFields, known, style) && isDeepEqual(known.boundVariables, Object.fromEntries(bindings));
}

const lookFields = ['name', 'sharedStyleType', ...fieldsWith('style', ...styleFields)];
