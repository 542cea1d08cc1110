/*
 * Turns the design's variable collections and variables into one flat list of node records under a
 * shared parent. The ids of collections, variables and modes become guids through the context's
 * maps, or by parsing the id where a map lacks it, so that the mode list, the values and the
 * plugin data name a mode alike. Fields kept from a file are laid down first in both kinds of
 * record, and the design's present state goes over them. Units, expressions, mode conditions and
 * the mode attribute travel as plugin data.
 */
import {
  encodeEngineMetadata,
  NodeMetadataKeys,
  type PluginDataEntry,
  removeEngineMetadata,
  sortedModes,
  type Variable,
  type VariableCollection,
  type VariableMode,
  type VariableType,
  type VariableValue,
} from '#design/scene';
import { variablePlace } from '../../assembly/readVariables';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import { assignOrderKeys } from '../../order/assignOrderKeys';
import { fractionalPosition, orderKeyBetweenWithSuffix } from '../../order/orderKeys';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { safeColor } from '../look/figPaints';
import { pluginDataToFig } from '../source/pluginDataToFig';
import { guidOf, variableAliasReference } from './bindingRecords';

type Variables = Pick<FigWriteContext, 'graph' | 'varIdToGuid' | 'modeIdToGuid'>;

/** The design's collections, each followed by its variables. `nextPosition` gives their places among the other records there. */
export function writeVariableRecords(
  context: Variables,
  parent: FigGuid,
  nextPosition: () => string,
): Fig.NodeChange[] {
  const { graph } = context;
  // Each call uses up a position, so records must be built in the order in which they are to
  // stand: a collection, its variables, then the next collection.
  const place = () => ({ parentIndex: { guid: parent, position: nextPosition() } });
  return [...graph.variableCollections.values()].flatMap((collection) => {
    const variables = graph.getVariablesForCollection(collection.id);
    // One entry for each variable in the same order, so `shownPlaces[k]` belongs to
    // `variables[k]`. If none has a place, the list of keys stays empty and no `sortPosition` is
    // added below; a single placed variable is enough for keys to be assigned from the whole list.
    const places = variables.map(variablePlace);
    // Who was never in a file has its place by its record's.
    const shownPlaces = places.some(Boolean) ? assignOrderKeys(places) : [];
    return [
      { ...place(), ...collectionRecord(context, collection) },
      ...variables.map((variable, k) => ({
        ...place(),
        ...variableRecord(context, variable, collection),
        ...(shownPlaces[k] && { sortPosition: shownPlaces[k] }),
      })),
    ];
  });
}

/**
 * Spread after the fields kept from a file, so these three values win over what was read.
 */
const recordLook = { phase: 'CREATED', strokeAlign: 'CENTER', strokeJoin: 'BEVEL' } as const;

function collectionRecord(context: Variables, collection: VariableCollection): Fig.NodeChange {
  const { id, name, key, version, fileFields = {} } = collection;
  const pluginData = collectionPluginData(context, collection);
  const { variableSetModes = [] }: Fig.NodeChange = fileFields; // as they were read
  // Old mode records are found by their guid as text. A mode that isn't among them spreads
  // undefined, which adds nothing, and so starts with only the id, name and position written
  // below.
  const modesBefore = new Map(variableSetModes.map((mode) => [mode.id && guidToString(mode.id), mode]));
  return {
    ...fileFields,
    guid: guidOf(context.varIdToGuid, id),
    type: 'VARIABLE_SET',
    name,
    ...recordLook,
    variableSetModes: modeSortPositions(sortedModes(collection)).map(({ modeId, name, sortPosition }) => ({
      ...modesBefore.get(modeId),
      id: guidOf(context.modeIdToGuid, modeId),
      name,
      sortPosition,
    })),
    ...(pluginData.length > 0 && { pluginData }),
    ...libraryIdentity(key, version),
  };
}

/**
 * Serves both as a record's own identity and as the `assetRef` by which a variable points to its
 * collection. What is unset is left out rather than written as undefined, so the spread doesn't
 * wipe a kept field.
 */
function libraryIdentity(key?: string, version?: string): Pick<Fig.NodeChange, 'key' | 'version'> {
  return { ...(key && { key }), ...(version && { version }) };
}

/** Modes keep their places; those without one follow the last. */
function modeSortPositions(
  modes: readonly VariableMode[],
): readonly (VariableMode & { readonly sortPosition: string })[] {
  // `flatMap` makes a new array, so the sort in place below leaves the collection's modes as they
  // were.
  const stored = modes.flatMap(({ sortPosition }) => sortPosition ?? []);
  if (!stored.length) return modes.map((mode, k) => ({ ...mode, sortPosition: fractionalPosition(k) }));
  // The greatest key in plain string order, wherever its mode stands in the list.
  let [last] = stored.sort().slice(-1);
  return modes.map((mode) => {
    if (mode.sortPosition) return { ...mode, sortPosition: mode.sortPosition };
    // `last` moves on with each new key, so that several modes without a place get rising ones.
    // With the places "b", none, "a", none, the second mode gets a key after "b" and the fourth a
    // key after that new one.
    last = orderKeyBetweenWithSuffix(last, null);
    return { ...mode, sortPosition: last };
  });
}

/**
 * Taken out of the stored plugin data before the present values are added, so a condition, unit or
 * expression that was removed in the design doesn't come back from the old entries.
 */
const ownEntries = [NodeMetadataKeys.token, NodeMetadataKeys.modeConditions, NodeMetadataKeys.modeAttribute];

function collectionPluginData(context: Variables, collection: VariableCollection): Fig.PluginData[] {
  const { modes, modeAttribute, pluginData = [] } = collection;
  // Keyed by the guid that the mode has in the written record, not by the design's id. Modes
  // without a condition are skipped, and with none left the whole entry is omitted.
  const conditions = modes.flatMap(({ modeId, condition }) =>
    condition ? [[modeText(context, modeId), condition] as const] : [],
  );
  return pluginDataToFig([
    ...removeEngineMetadata(pluginData, ownEntries),
    ...(conditions.length
      ? [encodeEngineMetadata(NodeMetadataKeys.modeConditions, Object.fromEntries(conditions))]
      : []),
    ...(modeAttribute ? [encodeEngineMetadata(NodeMetadataKeys.modeAttribute, modeAttribute)] : []),
  ]);
}

function modeText({ modeIdToGuid }: Variables, modeId: string): string {
  return guidToString(guidOf(modeIdToGuid, modeId));
}

/**
 * Scopes come from the design if it has some, else from the kept fields, else `ALL_SCOPES`; the
 * order of the spreads decides this. A collection with a library key is pointed to by that key,
 * others by their guid.
 */
function variableRecord(context: Variables, variable: Variable, collection: VariableCollection): Fig.NodeChange {
  const { id, name, type, valuesByMode, description, codeSyntax = {}, scopes, fileFields } = variable;
  const pluginData = pluginDataToFig([
    ...removeEngineMetadata(variable.pluginData ?? [], ownEntries),
    ...tokenEntry(context, variable),
  ]);
  const syntax = Object.entries(codeSyntax) as [Fig.CodeSyntaxPlatform, string][];
  // A platform with an empty text gets no entry.
  const syntaxEntries = syntax.flatMap(([platform, value]) => (value ? [{ platform, value }] : []));
  return {
    variableScopes: ['ALL_SCOPES'],
    ...fileFields,
    guid: guidOf(context.varIdToGuid, id),
    type: 'VARIABLE',
    name,
    ...recordLook,
    variableSetID: collection.key
      ? { assetRef: libraryIdentity(collection.key, collection.version) }
      : { guid: guidOf(context.varIdToGuid, collection.id) },
    variableResolvedType: type,
    variableDataValues: {
      entries: Object.entries(valuesByMode).map(([modeId, value]) => ({
        modeID: guidOf(context.modeIdToGuid, modeId),
        variableData: variableValueData(context, value, type),
      })),
    },
    isPublishable: !variable.hiddenFromPublishing,
    ...(scopes?.length && { variableScopes: [...scopes] }),
    ...(pluginData.length > 0 && { pluginData }),
    ...(description && { description, symbolDescription: description }),
    ...(syntaxEntries.length > 0 && { codeSyntax: { entries: syntaxEntries } }),
    ...libraryIdentity(variable.key, variable.version),
  };
}

function tokenEntry(context: Variables, { unit, expressions = {} }: Variable): readonly PluginDataEntry[] {
  const byMode = Object.entries(expressions).map(([modeId, each]) => [modeText(context, modeId), each] as const);
  // Without this an empty token would be written for each plain variable. A unit alone gives a
  // token without `expressions`, and the reverse.
  if (!unit && !byMode.length) return [];
  const token = { ...(unit && { unit }), ...(byMode.length > 0 && { expressions: Object.fromEntries(byMode) }) };
  return [encodeEngineMetadata(NodeMetadataKeys.token, token)];
}

function variableValueData(context: Variables, value: VariableValue, type: VariableType): Fig.VariableData {
  // Aliases are told apart first because they are objects too: further down, one in a STRING
  // variable would become JSON text and one in a BOOLEAN variable would become true. The resolved
  // type is that of the variable that holds the alias, not of its target.
  if (typeof value === 'object' && 'aliasId' in value) {
    const alias = variableAliasReference(context, value.aliasId);
    return { value: { alias }, dataType: 'ALIAS', resolvedDataType: type };
  }
  if (type === 'COLOR' && typeof value === 'object')
    return { value: { colorValue: safeColor(value) }, dataType: type, resolvedDataType: type };
  if (type === 'BOOLEAN') return { value: { boolValue: Boolean(value) }, dataType: type, resolvedDataType: type };
  if (type === 'STRING') {
    // Other values are kept as their JSON text, so the number 12 becomes "12".
    const textValue = typeof value === 'string' ? value : JSON.stringify(value);
    return { value: { textValue }, dataType: type, resolvedDataType: type };
  }
  return { value: { floatValue: Number(value) }, dataType: 'FLOAT', resolvedDataType: 'FLOAT' };
}
