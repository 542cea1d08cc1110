/*
 * Copies variables and their collections under new ids, keeping modes, members and aliases in
 * step. The whole set is checked before anything is copied, so unsound input ends in an error
 * rather than in half a result. `remapVariable` can also be used by itself, and then does none of
 * these checks.
 */
import { isAlias } from '../variables/resolveVariable';
import type { Variable, VariableValue } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';
import { mapReference, type TransferMaps } from './TransferMaps';

interface VariableResources {
  readonly variables: readonly Variable[];
  readonly collections: readonly VariableCollection[];
}

/** Copies of variables and collections that refer to what their ids become. */
export function remapVariableResources(
  variables: readonly Variable[],
  collections: readonly VariableCollection[],
  maps: TransferMaps,
): VariableResources {
  validateVariableResources(variables, collections, maps);
  const modeId = (id: string) => mapReference(maps, 'mode', id);
  return {
    collections: collections.map((collection) => ({
      ...structuredClone(collection),
      id: mapReference(maps, 'collection', collection.id),
      defaultModeId: modeId(collection.defaultModeId),
      modes: collection.modes.map((mode) => ({ ...mode, modeId: modeId(mode.modeId) })),
      variableIds: collection.variableIds.map((id) => mapReference(maps, 'variable', id)),
    })),
    variables: variables.map((variable) => remapVariable(variable, maps)),
  };
}

/**
 * Only aliases among the values are redirected; plain values stay. With m1 to m9 and v1 to v9 in
 * the maps, { m1: { aliasId: 'v1' } } becomes { m9: { aliasId: 'v9' } }. Expressions just move to
 * the new mode id, or keep the old one if it isn't mapped.
 */
export function remapVariable(variable: Variable, maps: TransferMaps): Variable {
  const modeId = (id: string) => mapReference(maps, 'mode', id);
  const value = (each: VariableValue) =>
    isAlias(each) ? { aliasId: mapReference(maps, 'variable', each.aliasId, 'variable alias') } : each;
  // The clone keeps nested data of the original from being shared with the copy.
  const { valuesByMode, expressions, ...rest } = structuredClone(variable);
  return {
    ...rest,
    id: mapReference(maps, 'variable', variable.id),
    collectionId: mapReference(maps, 'collection', variable.collectionId),
    valuesByMode: Object.fromEntries(Object.entries(valuesByMode).map(([id, each]) => [modeId(id), value(each)])),
    ...(expressions && {
      expressions: Object.fromEntries(
        Object.entries(expressions).map(([id, expression]) => [maps.mode.get(id) ?? id, expression]),
      ),
    }),
  };
}

/** Refuses variables, collections and modes that don't belong together, or that would fall together. */
function validateVariableResources(
  variables: readonly Variable[],
  collections: readonly VariableCollection[],
  maps: TransferMaps,
): void {
  // Repeated ids fall together in these maps, so a map smaller than its list gives them away.
  const collectionOf = new Map(variables.map(({ id, collectionId }) => [id, collectionId]));
  const modesOf = new Map(collections.map(({ id, modes }) => [id, new Set(modes.map(({ modeId }) => modeId))]));
  if (collectionOf.size < variables.length || modesOf.size < collections.length) {
    throw new Error('Duplicate source variable resource');
  }
  for (const { id, modes, defaultModeId, variableIds } of collections) {
    // A smaller set means that a mode id occurs twice. The default must be one of the collection's
    // own modes.
    const isSound = modesOf.get(id)?.size === modes.length && modesOf.get(id)?.has(defaultModeId);
    if (!isSound) throw new Error(`Invalid modes for collection ${id}`);
    // Catches members of another collection and ids without a variable alike, since the lookup
    // gives undefined for these.
    const stranger = variableIds.find((variableId) => collectionOf.get(variableId) !== id);
    if (stranger !== undefined) throw new Error(`Invalid variable membership ${stranger} in ${id}`);
  }
  // As strangers are ruled out by now, a listed variable is listed in its own collection.
  const listed = new Set(collections.flatMap(({ variableIds }) => variableIds));
  for (const { id, collectionId, valuesByMode } of variables) {
    if (!listed.has(id)) throw new Error(`Missing collection membership for ${id}`);
    // Modes without a value pass; only values for modes that the collection doesn't have are
    // refused.
    const unknown = Object.keys(valuesByMode).find((modeId) => !modesOf.get(collectionId)?.has(modeId));
    if (unknown !== undefined) throw new Error(`Unknown mode ${unknown} for ${id}`);
  }
  // Two old ids with one new id would merge two resources: { a: 'x', b: 'x' } has two entries but
  // one distinct value.
  for (const kind of ['variable', 'collection', 'mode'] as const) {
    if (new Set(maps[kind].values()).size < maps[kind].size) throw new Error(`Colliding ${kind} transfer mappings`);
  }
}
