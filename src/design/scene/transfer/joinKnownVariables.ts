import { isDeepEqual } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import { agreesOn } from '../nodes/agreesOn';
import { libraryKey } from '../variables/libraryKey';
import { isAlias } from '../variables/resolveVariable';
import type { Variable, VariableValue } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { addVariable, variablesOf } from '../variables/variables';
import { fileTolerance } from './agreesInLook';
import { remapVariable } from './remapVariableResources';
import { removeTransferred } from './revertTransfer';
import type { TransferMaps } from './TransferMaps';
import type { TransferPlan } from './TransferPlan';

/** Maps to which each collection adds its variables and modes once it is joined. */
interface GrowingMaps extends TransferMaps {
  readonly variable: Map<string, string>;
  readonly collection: Map<string, string>;
  readonly mode: Map<string, string>;
}

type Pair = readonly [variable: Variable, known: Variable];

/**
 * Finds the collections that were just transferred and that the document has, too. They go, and the maps lead to the document's own, in whichever mode
 * that shows. Answers whether there were any.
 */
export function joinKnownVariables(graph: NodeGraph, plan: TransferPlan, maps: GrowingMaps): boolean {
  const own = new Set(plan.collections.map(({ id }) => id));
  const known = [...graph.variableCollections.values()].filter(({ id }) => !own.has(id));
  const knownVariables = [...graph.variables.values()].filter(({ collectionId }) => !own.has(collectionId));
  const keys = new Set([...known, ...knownVariables].map(({ key }) => key));

  const joined = plan.collections.filter((collection) => {
    const found = findKnown(graph, collection, known);
    if (!found) return false;
    maps.collection.set(collection.id, found.collection.id);
    for (const [k, { modeId }] of collection.modes.entries()) maps.mode.set(modeId, found.collection.modes[k].modeId);
    for (const [variable, same] of found.pairs) maps.variable.set(variable.id, same.id);
    return true;
  });

  removeTransferred(graph, { nodes: [], variables: plan.variables, collections: joined });
  const withoutTakenKey = <Resource extends Variable | VariableCollection>(resource: Resource): Resource => {
    const { key, version: _version, ...rest } = resource;
    return key && keys.has(key) ? (rest as Resource) : resource; // both are optional
  };
  for (const { id } of plan.collections) {
    const collection = graph.variableCollections.get(id);
    if (collection) graph.variableCollections.set(id, withoutTakenKey(collection));
  }
  for (const variable of plan.variables)
    if (maps.variable.get(variable.id) === variable.id)
      addVariable(graph, withoutTakenKey(remapVariable(variable, maps)));
  return joined.length > 0;
}

/**
 * The document's own collection that is the same: by its key, or else because it says the same by the same names, as those do that have lost their key
 * beside another one. Only used variables come along, so one of the two may have more of them.
 */
function findKnown(graph: NodeGraph, collection: VariableCollection, known: readonly VariableCollection[]) {
  const [names, key] = [namesOf(collection), libraryKey('collection', collection)];
  const alike = known.flatMap((each) => {
    const pairs = isDeepEqual(namesOf(each), names) && pairVariables(graph, collection, each);
    return pairs ? [{ collection: each, pairs }] : [];
  });
  const sameInAll = alike.filter(({ collection: { variableIds }, pairs }) =>
    [variableIds, collection.variableIds].some(({ length }) => length > 0 && length === pairs.length),
  );
  return (
    alike.find((each) => each.collection.key === key) ??
    sameInAll.find((each) => libraryKey('collection', each.collection) === key) ??
    sameInAll[0]
  );
}

function namesOf({ name, modes }: VariableCollection): readonly string[] {
  return [name, ...modes.map((mode) => mode.name)];
}

/** Each variable with the one that it is in the other collection, as far as that has it; nothing when one of them says something else there. */
function pairVariables(
  graph: NodeGraph,
  collection: VariableCollection,
  known: VariableCollection,
): Pair[] | undefined {
  const others = variablesOf(graph, known);
  const pairs: Pair[] = [];
  for (const variable of variablesOf(graph, collection)) {
    const key = libraryKey('variable', variable);
    const ofKey = others.filter((other) => libraryKey('variable', other) === key);
    const namesakes = ofKey.length ? ofKey : others.filter(({ name }) => name === variable.name);
    const same = namesakes.find((other) => saysSame(graph, variable, other));
    if (same) pairs.push([variable, same]);
    else if (namesakes.length) return undefined;
  }
  return pairs;
}

/** Whether two variables have the same name and values, also through others. */
function saysSame(graph: NodeGraph, a: Variable, b: Variable, around: readonly Variable[] = []): boolean {
  if (around.includes(a)) return true;
  const isSame = (value: VariableValue | undefined, other: VariableValue | undefined) => {
    if (value === undefined || other === undefined || !isAlias(value) || !isAlias(other))
      return isDeepEqual(value, other, fileTolerance);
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
