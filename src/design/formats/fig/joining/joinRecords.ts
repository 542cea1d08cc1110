import { isDeepEqual, isRecord, type RecordShape, withEdits } from '#basics';
import { type FigGuid, guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { guidPathKey } from '../writing/identity/instanceAddresses';

type Version = Fig.NodeChange | undefined;

/** A record with what two devices have made of it, and which of them did; of the same field `own` counts. */
export interface JoinedRecord {
  readonly record: Version;
  readonly isEdited: boolean;
  readonly isNewer: boolean;
}

export function joinRecords(before: Version, own: Version, other: Version): JoinedRecord {
  const [from, edited, newer] = [before, own, other].map((record) => record && byName(withoutDerived(record)));
  const [isEdited, isNewer] = [!isDeepEqual(from, edited), !isDeepEqual(from, newer)];
  if (isEdited && isNewer) {
    const joined = asLists(withEdits(from, edited, newer, recordShape)) as Version; // with the fields of the two
    return { record: joined, isEdited, isNewer };
  }
  const record = isEdited ? own : other;
  // How layers lie in an instance follows from its component, which may be another by now.
  const isSettled = isDeepEqual(own?.derivedSymbolData, other?.derivedSymbolData);
  return { record: isSettled ? record : record && withoutPlaces(record), isEdited, isNewer };
}

/** What is worked out anew with every save says nothing of edits, and fits no other ones. */
function withoutDerived({ derivedTextData: _text, ...record }: Fig.NodeChange): Fig.NodeChange {
  return withoutPlaces(record);
}

function withoutPlaces({
  derivedSymbolData: _places,
  derivedSymbolDataLayoutVersion: _version,
  ...record
}: Fig.NodeChange): Fig.NodeChange {
  return record;
}

type Item = Readonly<Record<string, unknown>>;

/** Lists whose items are told apart by what they speak of, not by their place. */
const namesOfItems: Readonly<Record<string, (item: Item) => string>> = {
  symbolOverrides: ({ guidPath }) => guidPathKey((guidPath as Fig.GUIDPath | undefined)?.guids ?? []),
  componentPropAssignments: ({ defID }) => (isGuid(defID) ? guidToString(defID) : ''),
  pluginData: ({ pluginID, key }) => `${pluginID} ${key}`,
  entries: ({ variableField, nodeField }) => `${variableField} ${nodeField}`,
};

const groups: ReadonlySet<string | undefined> = new Set([
  'parentIndex',
  'symbolData',
  'variableConsumptionMap',
  'parameterConsumptionMap',
  ...Object.keys(namesOfItems),
]);

/** Whether what stands there is more than one value: the record itself, some groups of its fields, and what it says of each layer in an instance. */
const isSplit = (path: readonly string[]) =>
  !path.length || groups.has(path.at(-1)) || path.at(-2) === 'symbolOverrides';

const recordShape: RecordShape = { isSplit, isItem: (path) => Object.hasOwn(namesOfItems, path.at(-2) ?? '') };

function byName(value: unknown, path: readonly string[] = []): unknown {
  if (!isSplit(path)) return value;
  if (!Array.isArray(value)) return mapFields(value, (field, name) => byName(field, [...path, name]));
  const items = new Map(value.map((item) => [namesOfItems[path.at(-1) ?? '']?.(item), item]));
  if (items.size < value.length) return value;
  return mapFields(Object.fromEntries(items), (item, name) => byName(item, [...path, name]));
}

function asLists(value: unknown, path: readonly string[] = []): unknown {
  if (!isSplit(path) || !isRecord(value)) return value;
  const fields = mapFields(value, (field, name) => asLists(field, [...path, name]));
  return Object.hasOwn(namesOfItems, path.at(-1) ?? '') ? Object.values(fields as object) : fields;
}

export function mapFields(value: unknown, change: (field: unknown, name: string) => unknown): unknown {
  if (!isRecord(value) || ArrayBuffer.isView(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, change(field, name)]));
}

export const isGuid = (value: unknown): value is FigGuid =>
  isRecord(value) && 'sessionID' in value && 'localID' in value;
