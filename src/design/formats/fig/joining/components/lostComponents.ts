import { isDeepEqual, isRecord } from '#basics';
import { ENGINE_PLUGIN_ID, NodeMetadataKeys } from '#design/scene';
import { guidToString, isGuid } from '../../identifiers/figGuid';
import { mapParts } from '../../records/mapParts';
import type * as Fig from '../../schema/FigRecords';
import { parentOf, unmoved } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A file whose instances show the components again that it has deleted, where it has others in their place by now: only so do they say the same as in
 * `from`. It has these components no more than before.
 */
export function withLostComponents(file: Records, from: Records): Records {
  const names = new Map<string, Fig.GUID>();
  const isNamed = (standIn: string, lost: string): boolean => {
    const [record, known] = [file.get(standIn), from.get(lost)];
    const [layers, knownLayers] = [childrenOf(file, standIn), childrenOf(from, lost)];
    const isAlike = (record?.type ?? known?.type) === known?.type && layers.length === knownLayers.length;
    if (!known?.guid || !isAlike) return false;
    names.set(standIn, known.guid);
    return layers.every((layer, k) => isNamed(layer, knownLayers[k]));
  };
  for (const [guid, before] of from) {
    const [lost, shown] = [before, file.get(guid)].map(componentOf);
    const isReplaced = lost && shown && from.has(lost) && !file.has(lost) && !from.has(shown) && !names.has(shown);
    if (isReplaced && isStandIn(file.get(shown)) && !isNamed(shown, lost)) return file;
  }
  const records = new Map<string, Fig.NodeChange>();
  for (const [guid, record] of file) {
    if (names.has(guid)) continue;
    const renamed = withNames(record, names);
    const known = renamed === record ? record : withKnownOverrides(renamed, from);
    if (!known) return file;
    records.set(guid, known);
  }
  return records;
}

/**
 * An instance that has lost its component says by itself what that had said. Without it, if nothing else is new and all is there that it said before;
 * otherwise nothing.
 */
function withKnownOverrides(record: Fig.NodeChange, from: Records): Fig.NodeChange | undefined {
  const before = from.get(nameOf(record.guid) ?? '');
  if (!record.symbolData || !before?.symbolData) return record;
  const wayOf = ({ guidPath }: Fig.NodeChange) => guidPath?.guids?.map(guidToString) ?? [];
  const byWay = (overrides: readonly Fig.NodeChange[] = []) =>
    new Map(overrides.map((override) => [wayOf(override).join(), override]));
  const [known, now] = [before, record].map(({ symbolData }) => byWay(symbolData?.symbolOverrides));
  const isWhole = [...known].every(([way, override]) =>
    Object.keys(override).every((field) => Object.hasOwn(now.get(way) ?? {}, field)),
  );
  const isSaid = [...now].every(([way, override]) =>
    Object.entries(override).every(
      ([field, value]) =>
        Object.hasOwn(known.get(way) ?? { guidPath: true }, field) ||
        isDeepEqual(value, shownBefore(from, wayOf(override), field)),
    ),
  );
  if (!isWhole || !isSaid) return undefined;
  const symbolOverrides = [...now].flatMap(([way, override]) => {
    const fields = Object.entries(override).filter(([field]) => Object.hasOwn(known.get(way) ?? {}, field));
    return known.has(way) ? [Object.fromEntries(fields)] : [];
  });
  return { ...record, symbolData: { ...record.symbolData, symbolOverrides } };
}

/** What a layer in a component says, which the outermost instance around it decides. */
function shownBefore(from: Records, way: readonly string[], field: string): unknown {
  for (const [k, instance] of way.slice(0, -1).entries()) {
    const rest = way.slice(k + 1).join();
    const override = from
      .get(instance)
      ?.symbolData?.symbolOverrides?.find(({ guidPath }) => guidPath?.guids?.map(guidToString).join() === rest);
    if (override && Object.hasOwn(override, field)) return Reflect.get(override, field);
  }
  return Reflect.get(from.get(way.at(-1) ?? '') ?? {}, field);
}

/** Brings back components that were deleted elsewhere, but still show, and names them in `lost`. */
export function restoreComponents(
  joined: Map<string, Fig.NodeChange>,
  versions: readonly Records[],
  lost: Set<string>,
): void {
  const restore = (records: Records, guid: string) => {
    const record = records.get(guid);
    if (record && !joined.has(guid)) joined.set(guid, record);
    for (const layer of childrenOf(records, guid)) restore(records, layer);
  };
  // The loop comes to what it adds, too.
  for (const record of joined.values())
    for (const component of componentsOf(record)) {
      const records = versions.find((each) => each.has(component));
      if (joined.has(component) || !records) continue;
      lost.add(component);
      restore(records, component);
    }
}

/** The same records with these components where nobody sees them, as files have those of instances that lost theirs. */
export function withHidden(records: Records, components: ReadonlySet<string>): Records {
  const page = Array.from(records.values()).find(({ internalOnly, type }) => internalOnly && type === 'CANVAS')?.guid;
  if (!page) throw new Error('Deleted components have no place');
  return new Map(Array.from(records, ([guid, record]) => [guid, components.has(guid) ? hidden(record, page) : record]));
}

/** The value with other names for what it refers to. */
function withNames<Value>(value: Value, names: ReadonlyMap<string, Fig.GUID>): Value {
  const rename = (part: unknown): unknown => {
    if (isGuid(part)) return names.get(guidToString(part)) ?? part;
    return (isRecord(part) && !ArrayBuffer.isView(part)) || Array.isArray(part) ? mapParts(part, rename) : part;
  };
  return rename(value) as Value; // the same but for names
}

/** The records of a file with other names for some of them, and for what refers to these. */
export function recordsWithNames(records: Records, names: ReadonlyMap<string, Fig.GUID>): Records {
  return new Map(
    Array.from(records, ([guid, record]) => {
      const name = names.get(guid);
      return [name ? guidToString(name) : guid, withNames(record, names)];
    }),
  );
}

const standInData: Fig.PluginData = {
  pluginID: ENGINE_PLUGIN_ID,
  key: NodeMetadataKeys.standIn.key,
  value: NodeMetadataKeys.standIn.encode(true),
};

function isStandIn(record: Fig.NodeChange | undefined): boolean {
  return (
    record?.pluginData?.some(({ pluginID, key }) => pluginID === ENGINE_PLUGIN_ID && key === standInData.key) === true
  );
}

function hidden({ variantPropSpecs: _values, ...component }: Fig.NodeChange, page: Fig.GUID): Fig.NodeChange {
  return {
    ...component,
    parentIndex: { guid: page, position: component.parentIndex?.position ?? '' },
    transform: unmoved,
    visible: true,
    isSymbolPublishable: false,
    isSoftDeleted: true,
    pluginData: [...(component.pluginData ?? []), standInData],
  };
}

const nameOf = (guid: Fig.GUID | undefined) => guid && guidToString(guid);
const componentOf = (record: Fig.NodeChange | undefined) => nameOf(record?.symbolData?.symbolID);

function componentsOf({ symbolData }: Fig.NodeChange): readonly string[] {
  const overrides = symbolData?.symbolOverrides ?? [];
  return [symbolData?.symbolID, ...overrides.map(({ overriddenSymbolID }) => overriddenSymbolID)].flatMap(
    (guid) => nameOf(guid) ?? [],
  );
}

/** Bottom-most first. */
export function childrenOf(records: Records, home: string): readonly string[] {
  const children = [...records].filter(([, record]) => parentOf(record) === home);
  const position = ([, { parentIndex }]: [string, Fig.NodeChange]) => parentIndex?.position ?? '';
  return children.sort((a, b) => (position(a) < position(b) ? -1 : 1)).map(([guid]) => guid);
}
