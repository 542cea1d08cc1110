/*
 * Adds, creates, lists and removes variables in the maps of a graph, where each variable lives by
 * id and its collection holds the ids in order. Creation ends in the same step as adding, so both
 * keep map and list together. Removal runs in a fixed order: nodes lose their bindings, remaining
 * variables take over values, and only then do the entries go. Changed lists and value records are
 * replaced by new ones, not altered in place.
 */
import { BLACK } from '../defaults/paints';
import type { NodeGraph } from '../document/NodeGraph';
import type { Writable } from '../nodes/NodeRecord';
import { removeBindings } from './bindVariable';
import { isAlias, valueInMode } from './resolveVariable';
import type { Variable, VariableType, VariableValue } from './Variable';
import type { VariableCollection } from './VariableCollection';

export function addVariable(graph: NodeGraph, variable: Variable): void {
  graph.variables.set(variable.id, variable);
  const collection: Writable<VariableCollection> | undefined = graph.variableCollections.get(variable.collectionId);
  // Adding an id again replaces the variable but doesn't list it twice. With an unknown collection
  // the variable is stored and listed nowhere.
  if (collection && !collection.variableIds.includes(variable.id)) {
    collection.variableIds = [...collection.variableIds, variable.id];
  }
}

export function createVariable(
  graph: NodeGraph,
  name: string,
  type: VariableType,
  collectionId: string,
  value: VariableValue = defaultVariableValue(type),
): Variable {
  const collection = graph.variableCollections.get(collectionId);
  if (!collection) throw new Error(`Collection "${collectionId}" not found`);
  const variable: Variable = {
    id: graph.generateEntityId(),
    name,
    type,
    collectionId,
    valuesByMode: Object.fromEntries(collection.modes.map(({ modeId }) => [modeId, structuredClone(value)])),
    description: '',
    hiddenFromPublishing: false,
  };
  addVariable(graph, variable);
  return variable;
}

export function defaultVariableValue(type: VariableType): VariableValue {
  return { COLOR: { ...BLACK }, FLOAT: 0, BOOLEAN: false, STRING: '' }[type];
}

/**
 * Fields that followed it keep their last value, and variables that took theirs from it have them themselves. Characters keep the id, which leads nowhere
 * from then on.
 */
export function removeVariable(graph: NodeGraph, id: string): void {
  removeVariables(graph, [id]);
}

/** All lose their followers first: one may take its value from another. */
export function removeVariables(graph: NodeGraph, ids: readonly string[]): void {
  const variables = ids.map((id) => graph.variables.get(id)).filter((variable) => variable !== undefined);
  for (const node of graph.getAllNodes()) {
    // Collected before any binding goes, so the loop below doesn't depend on a record that changes
    // meanwhile.
    const followed = new Set(Object.values(node.boundVariables));
    for (const { id } of variables) if (followed.has(id)) removeBindings(graph, node, id);
  }
  // Must come before the deletion, because the values are looked up in the variables that are
  // about to go.
  takeOverValues(graph, new Set(ids));
  for (const { id, collectionId } of variables) {
    graph.variables.delete(id);
    const collection: Writable<VariableCollection> | undefined = graph.variableCollections.get(collectionId);
    if (collection) collection.variableIds = collection.variableIds.filter((each) => each !== id);
  }
}

/** Layers look the same in every mode after the variables went from which theirs had their values. */
function takeOverValues(graph: NodeGraph, removed: ReadonlySet<string>): void {
  // Follows aliases only while they lead to removed variables. With A → B → C and C = 5, removing
  // B and C gives A 5, while removing B alone leaves A an alias of C.
  const lastValue = (value: VariableValue, modeId: string, seen: readonly string[] = []): VariableValue | undefined => {
    if (!isAlias(value) || !removed.has(value.aliasId)) return value;
    // Aliases that lead back to one another end here as undefined instead of recursing forever.
    const source = seen.includes(value.aliasId) ? undefined : graph.variables.get(value.aliasId);
    const next = source && valueInMode(graph, source, modeId);
    return next === undefined ? undefined : lastValue(next, modeId, [...seen, value.aliasId]);
  };
  const others: Writable<Variable>[] = [...graph.variables.values()].filter(({ id }) => !removed.has(id));
  for (const variable of others) {
    for (const [modeId, value] of Object.entries(variable.valuesByMode)) {
      // Where no value can be found, the old alias stays.
      const own = lastValue(value, modeId) ?? value;
      // An untouched value comes back as the same object, so identity tells whether to write. The
      // copy keeps two variables from sharing one colour.
      if (own !== value) variable.valuesByMode = { ...variable.valuesByMode, [modeId]: structuredClone(own) };
    }
  }
}

/** In the order in which they are shown. */
export function variablesOf(graph: NodeGraph, { variableIds }: VariableCollection): Writable<Variable>[] {
  return variableIds.map((id) => graph.variables.get(id)).filter((variable) => variable !== undefined);
}
