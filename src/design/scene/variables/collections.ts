/*
 * Keeps collections of variables and their modes in the graph. A collection and its active mode
 * lie in two maps under the same id, so they are added and removed together. The modes of a
 * collection and the values of its variables have to agree as well, which is why adding or
 * removing a mode also goes through the variables. The functions that change modes do nothing when
 * the collection isn't found.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { Writable } from '../nodes/NodeRecord';
import type { VariableCollection, VariableMode } from './VariableCollection';
import { removeVariables, variablesOf } from './variables';

export function addCollection(graph: NodeGraph, collection: VariableCollection): void {
  graph.variableCollections.set(collection.id, collection);
  // Adding a collection again under the same id replaces it but keeps the mode that is active.
  if (!graph.activeMode.has(collection.id)) graph.activeMode.set(collection.id, collection.defaultModeId);
}

export function createCollection(graph: NodeGraph, name: string): VariableCollection {
  const reserved = new Set<string>();
  const id = graph.generateEntityId(reserved);
  const defaultModeId = graph.generateEntityId(reserved);
  const modes = [{ modeId: defaultModeId, name: 'Mode 1' }];
  const collection: VariableCollection = { id, name, modes, defaultModeId, variableIds: [] };
  addCollection(graph, collection);
  return collection;
}

/** With all its variables. */
export function removeCollection(graph: NodeGraph, id: string): void {
  // The list of variables has to be read before the collection is deleted.
  removeVariables(graph, graph.variableCollections.get(id)?.variableIds ?? []);
  graph.variableCollections.delete(id);
  graph.activeMode.delete(id);
}

/** Each variable starts with its value in the source mode, which is the default one when none is named. */
export function addMode(
  graph: NodeGraph,
  collectionId: string,
  modeId: string,
  name: string,
  sourceModeId?: string,
): void {
  const collection = collectionOf(graph, collectionId);
  if (!collection) return;
  collection.modes = [...collection.modes, { modeId, name }];
  for (const variable of variablesOf(graph, collection)) {
    // A variable without a value in the source mode gives its first one instead.
    const value =
      variable.valuesByMode[sourceModeId ?? collection.defaultModeId] ?? Object.values(variable.valuesByMode)[0];
    // The copy keeps two modes from sharing one colour or alias object.
    variable.valuesByMode = { ...variable.valuesByMode, [modeId]: structuredClone(value) };
  }
}

/** The last mode stays. */
export function removeMode(graph: NodeGraph, collectionId: string, modeId: string): void {
  const collection = collectionOf(graph, collectionId);
  const modes = collection?.modes.filter((mode) => mode.modeId !== modeId);
  // An unknown mode leaves the length as it was, and removing the last one leaves an empty list;
  // both end here.
  if (!collection || !modes?.length || modes.length === collection.modes.length) return;
  collection.modes = modes;
  // This has to come before the active mode is looked at, which falls back to the new default.
  if (collection.defaultModeId === modeId) collection.defaultModeId = modes[0].modeId;
  for (const variable of variablesOf(graph, collection)) {
    const { [modeId]: _removed, ...values } = variable.valuesByMode;
    variable.valuesByMode = values;
  }
  if (graph.activeMode.get(collectionId) === modeId) graph.activeMode.set(collectionId, collection.defaultModeId);
}

export function renameMode(graph: NodeGraph, collectionId: string, modeId: string, name: string): void {
  const collection = collectionOf(graph, collectionId);
  if (collection)
    collection.modes = collection.modes.map((mode) => (mode.modeId === modeId ? { ...mode, name } : mode));
}

/** The default mode comes first. */
export function setDefaultMode(graph: NodeGraph, collectionId: string, modeId: string): void {
  const collection = collectionOf(graph, collectionId);
  if (!collection?.modes.some((mode) => mode.modeId === modeId)) return;
  collection.defaultModeId = modeId;
  // Sorting reads the default set just above, so modes A, B, C with C as default become C, A, B.
  collection.modes = sortedModes(collection);
}

/** The default mode first, the others as they are. */
export function sortedModes({ modes, defaultModeId }: VariableCollection): VariableMode[] {
  const isDefault = ({ modeId }: VariableMode) => modeId === defaultModeId;
  return [...modes.filter(isDefault), ...modes.filter((mode) => !isDefault(mode))];
}

function collectionOf(graph: NodeGraph, id: string): Writable<VariableCollection> | undefined {
  return graph.variableCollections.get(id);
}
