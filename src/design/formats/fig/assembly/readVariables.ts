/*
 * Turns the variable records of a file into the collections and variables of a scene graph.
 * Collections are read in a first pass and variables in a second, since each variable looks up its
 * collection and the modes of that collection in the graph. After that every collection gets its
 * variable ids sorted by the place that the file gives them. The functions that read a record
 * throw when they can't take it, and one spot decides whether that ends the import or goes to the
 * caller's handler.
 */
import {
  CODE_SYNTAX_PLATFORMS,
  NodeMetadataKeys,
  type PluginDataEntry,
  removeEngineMetadata,
  type SceneGraph,
  VARIABLE_SCOPES,
  type Variable,
  type VariableCollection,
  type VariableType,
  type VariableValue,
} from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import { readFigColor } from '../reading/readPaints';
import { readPluginData } from '../reading/readPluginData';
import { readRecordMetadata } from '../reading/readRecordMetadata';
import { createResourceResolver, type ResourceResolver } from '../records/createResourceResolver';
import { parentIdOf } from '../records/SourceIndex';
import type * as Fig from '../schema/FigRecords';

/** Hears of collections and variables that the studio can't read. Without it, the first one is an error. */
export type UnsupportedResourceHandler = (record: Fig.NodeChange) => void;

/** Brings a file's variables into a design, under the ids that they have in the file. */
export function readVariableCollections(
  graph: SceneGraph,
  records: readonly Fig.NodeChange[],
  onUnsupported?: UnsupportedResourceHandler,
): void {
  const resolve = createResourceResolver(records);
  const readEach = (type: Fig.NodeType, read: (record: Fig.NodeChange) => void) => {
    for (const record of records) {
      if (record.type !== type) continue;
      // A record that fails is skipped once the handler has heard of it, and the rest are still
      // read. Without a handler the first failure leaves the function, and what was added before
      // it stays in the graph.
      try {
        read(record);
      } catch (reason) {
        if (!onUnsupported)
          throw new Error(`Unsupported document resource ${type}: ${(reason as Error).message}`, { cause: reason }); // only thrown below
        onUnsupported(record);
      }
    }
  };
  // A collection that fails here takes its variables with it, unless the graph already has one
  // under that id: each of them then fails in `readVariable`, and is reported on its own.
  readEach('VARIABLE_SET', (record) => readCollection(graph, record));
  readEach('VARIABLE', (record) => graph.addVariable(readVariable(graph, record, resolve)));
  for (const collection of graph.variableCollections.values())
    graph.variableCollections.set(collection.id, { ...collection, variableIds: inFileOrder(graph, collection) });
}

/** Records lie in any order. What has no place comes last. */
function inFileOrder(graph: SceneGraph, { variableIds }: VariableCollection): readonly string[] {
  // Places are compared as strings, so 'b', none, 'a' become 'a', 'b', none. Equal places, and two
  // that are both missing, give 0, and the stable sort leaves those in the order they had.
  const placeOf = (id: string) => variablePlace(graph.variables.get(id));
  return variableIds.toSorted((a, b) => {
    const [first, second] = [placeOf(a), placeOf(b)];
    if (first === second) return 0;
    return second === undefined || (first !== undefined && first < second) ? -1 : 1;
  });
}

/** Where a file shows the variable among those of its collection. */
export function variablePlace(variable: Variable | undefined): string | undefined {
  // `sortPosition` gets here only because `readFields` doesn't name it, which makes `readOrigin`
  // put it into `fileFields`. Were it added to that set, every place would be undefined and the
  // order of the file lost.
  const { sortPosition }: Fig.NodeChange = variable?.fileFields ?? {}; // as they were read
  return sortPosition;
}

function readCollection(graph: SceneGraph, record: Fig.NodeChange): void {
  const { guid, name = 'Variables', variableSetModes = [] } = record;
  // Modes without an id can't hold values and are dropped. The first one left becomes the default
  // mode, by its order in the record and not by its `sortPosition`.
  const modes = variableSetModes.filter(hasId);
  if (!guid || !modes.length) throw new Error('missing collection identity or modes');
  const conditions = readRecordMetadata(record, NodeMetadataKeys.modeConditions) ?? {};
  const modeAttribute = readRecordMetadata(record, NodeMetadataKeys.modeAttribute);
  graph.addCollection({
    id: guidToString(guid),
    name,
    modes: modes.map(({ id, name = '', sortPosition }) => {
      const modeId = guidToString(id);
      const condition = conditions[modeId];
      return { modeId, name, ...(condition && { condition }), ...(sortPosition && { sortPosition }) };
    }),
    defaultModeId: guidToString(modes[0].id),
    variableIds: [],
    ...(modeAttribute && { modeAttribute }),
    ...readOrigin(record),
  });
}

function hasId(mode: Fig.VariableSetMode): mode is Fig.VariableSetMode & { id: Fig.GUID } {
  return mode.id !== undefined;
}

/** What extensions keep with it, and what it is called in a library. */
function readOrigin(record: Fig.NodeChange): {
  pluginData?: readonly PluginDataEntry[];
  key?: string;
  version?: string;
  fileFields?: Readonly<Record<string, unknown>>;
} {
  const { token, modeConditions, modeAttribute } = NodeMetadataKeys;
  const pluginData = removeEngineMetadata(readPluginData(record), [token, modeConditions, modeAttribute]);
  const { key, version } = record;
  // What isn't listed in `readFields` is kept as it was, even when something is made of it too:
  // `isPublishable` and `variableSetModes` are used above and below, and their raw values still
  // end up in `fileFields`.
  const isUnread = ([field, value]: [string, unknown]) => !readFields.has(field) || isEmptyList(field, value);
  const fileFields = Object.entries(record).filter(isUnread);
  return {
    ...(pluginData.length > 0 && { pluginData }),
    ...(key !== undefined && { key }),
    ...(version !== undefined && { version }),
    ...(fileFields.length > 0 && { fileFields: Object.fromEntries(fileFields) }),
  };
}

/** The fields that are read of the records of variables and collections. */
const readFields: ReadonlySet<string> = new Set<keyof Fig.NodeChange>([
  'guid',
  'phase',
  'parentIndex',
  'type',
  'name',
  'strokeAlign',
  'strokeJoin',
  'variableSetID',
  'variableResolvedType',
  'variableDataValues',
  'variableScopes',
  'pluginData',
  'description',
  'symbolDescription',
  'codeSyntax',
  'key',
  'version',
]);

/** Here a variable without a word about it is offered everywhere, in files one that says so nowhere. */
function isEmptyList(field: string, value: unknown): boolean {
  // An empty list gives no `scopes` in `readVariableMetadata`, just as a missing field does. The
  // raw list in `fileFields` is what still tells the two apart.
  return field === 'variableScopes' && Array.isArray(value) && !value.length;
}

const variableTypes: readonly (VariableType | undefined)[] = ['COLOR', 'BOOLEAN', 'STRING', 'FLOAT'];

function readVariable(graph: SceneGraph, record: Fig.NodeChange, resolve: ResourceResolver): Variable {
  const { guid, name = 'Variable', variableResolvedType, variableSetID } = record;
  // The reference to a set wins. The parent of the record counts only where that reference is
  // missing or leads nowhere.
  const collectionId = (variableSetID && resolve(variableSetID)) ?? parentIdOf(record) ?? '';
  const collection = graph.variableCollections.get(collectionId);
  // Any type outside the four becomes undefined here, which the next check turns into an error.
  const type = variableTypes.find((each) => each === variableResolvedType);
  if (!guid || !collection || !type) throw new Error('unresolved collection, identity or type');
  const modeIds = collection.modes.map(({ modeId }) => modeId);
  const valuesByMode = readModeValues(record, modeIds, resolve);
  return {
    id: guidToString(guid),
    name,
    type,
    collectionId,
    valuesByMode,
    ...readVariableMetadata(record),
    ...readToken(record, valuesByMode),
  };
}

/** Values of modes that the collection doesn't have are left out. Where it has none of them, the first is that of its default mode. */
function readModeValues(
  { variableDataValues }: Fig.NodeChange,
  modeIds: readonly string[],
  resolve: ResourceResolver,
): Readonly<Record<string, VariableValue>> {
  const entries = variableDataValues?.entries ?? [];
  if (!entries.length) throw new Error('Missing mode values');
  // With modes a and b in the collection, entries for b and c give only b. If c is the only entry,
  // its value goes to a. Entries of foreign modes aren't read otherwise, so a bad value in one of
  // them does no harm beside a good one.
  const values = entries.flatMap((entry) => {
    const modeId = entry.modeID && guidToString(entry.modeID);
    return modeId !== undefined && modeIds.includes(modeId) ? [[modeId, readVariableValue(entry, resolve)]] : [];
  });
  return Object.fromEntries(values.length ? values : [[modeIds[0], readVariableValue(entries[0], resolve)]]);
}

function readVariableValue(
  { variableData = {} }: Fig.VariableDataValuesEntry,
  resolve: ResourceResolver,
): VariableValue {
  const { value, dataType, resolvedDataType } = variableData;
  if (!value) throw new Error('Missing variable value');
  // `resolvedDataType` is asked only when `dataType` is missing. An alias is handled before the
  // plain values because its result is a reference to another variable and not a value.
  const type = dataType ?? resolvedDataType;
  if (type === 'ALIAS') {
    const aliasId = resolve(value.alias);
    if (aliasId === undefined) throw new Error('Unresolved variable alias');
    return { aliasId };
  }
  const read = { COLOR: value.colorValue && readFigColor(value.colorValue), BOOLEAN: value.boolValue };
  const plain: Readonly<Record<string, VariableValue | undefined>> = {
    ...read,
    STRING: value.textValue,
    FLOAT: value.floatValue,
  };
  // The check is against undefined because false, 0 and an empty text are values like others.
  const result = plain[type ?? ''];
  if (result === undefined) throw new Error(`Unsupported variable value ${type}`);
  return result;
}

function readVariableMetadata(record: Fig.NodeChange) {
  const { description, symbolDescription = '', isPublishable, variableScopes = [], codeSyntax } = record;
  // Filtering the known scopes, and not those of the record, gives them a fixed order, without
  // duplicates or names that the design doesn't know.
  const scopes = VARIABLE_SCOPES.filter((scope) => variableScopes.some((each) => each === scope));
  // Entries for unknown platforms or without a text are dropped. If a platform comes twice, the
  // last one holds.
  const syntax = (codeSyntax?.entries ?? []).flatMap(({ platform, value }) => {
    const known = CODE_SYNTAX_PLATFORMS.find((each) => each === platform);
    return known && value ? [[known, value]] : [];
  });
  return {
    description: description ?? symbolDescription,
    hiddenFromPublishing: isPublishable === false,
    ...(scopes.length > 0 && { scopes }),
    ...(syntax.length > 0 && { codeSyntax: Object.fromEntries(syntax) }),
    ...readOrigin(record),
  } satisfies Partial<Variable>;
}

/** An expression holds only for as long as nobody gives the variable another number; files keep numbers in 32 bits. */
function readToken(record: Fig.NodeChange, valuesByMode: Variable['valuesByMode']): Partial<Variable> {
  const { unit, expressions = {} } = readRecordMetadata(record, NodeMetadataKeys.token) ?? {};
  // An expression that resolved to 0.1 still holds for a value read as 0.10000000149011612, as
  // both round to the same 32-bit number. With 0.2 it would be dropped, and so it is where the
  // mode has an alias or no value.
  const holding = Object.entries(expressions).filter(([modeId, { resolved }]) => {
    const value = valuesByMode[modeId];
    return typeof value === 'number' && Math.fround(value) === Math.fround(resolved);
  });
  return { ...(unit && { unit }), ...(holding.length > 0 && { expressions: Object.fromEntries(holding) }) };
}
