import { isDeepEqual, withEdits } from '#basics';
import { guidToString, parseGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { recordShape } from '../records/recordParts';
import { childrenOf } from './lostComponents';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Detached, an instance is a frame with layers of its own. Where `file` has changed some of them in the instance meanwhile, it says so of these new layers, as if
 * `other` had detached it `from` the start.
 */
export function inDetached(from: Records, file: Records, other: Records): readonly [from: Records, file: Records] {
  const copies = new Map<string, ReadonlyMap<string, string>>();
  for (const [guid, frame] of other) {
    const component = from.get(guid)?.symbolData?.symbolID;
    const isKept = component && isDeepEqual(component, file.get(guid)?.symbolData?.symbolID);
    const layers = new Map<string, string>();
    const isWhole = isKept && frame.type === 'FRAME' && pairLayers(from, guidToString(component), other, guid, layers);
    if (isWhole) copies.set(guid, layers);
  }
  if (!copies.size) return [from, file];
  const named = new Map([...copies].flatMap(([guid, layers]) => namesOf(from.get(guid)).map((name) => [name, layers])));
  const detach = (records: Records) => {
    const placed = new Map(Array.from(records, ([guid, record]) => [guid, withOwnLayers(record, named)]));
    for (const [guid, layers] of copies) {
      placed.set(
        guid,
        withEdits(own(from.get(guid)), own(records.get(guid)), other.get(guid), recordShape) as Fig.NodeChange,
      );
      for (const layer of layers.values()) placed.set(layer, other.get(layer) ?? {});
      for (const [name, visible] of chosenVisibility(from, from.get(guid), records.get(guid))) {
        const layer = layers.get(name);
        if (layer) placed.set(layer, { ...placed.get(layer), visible });
      }
      const known = from.get(guid)?.symbolData?.symbolOverrides ?? [];
      for (const override of records.get(guid)?.symbolData?.symbolOverrides ?? []) {
        const [name, ...way] = override.guidPath?.guids ?? [];
        const layer = name && layers.get(guidToString(name));
        const before = known.find(({ guidPath }) => isDeepEqual(guidPath, override.guidPath));
        if (layer && !isDeepEqual(before, override))
          placed.set(layer, withOverride(placed.get(layer) ?? {}, way, changedFields(before, override)));
      }
    }
    return placed;
  };
  const [start, changed] = [detach(from), detach(file)];
  for (const layer of [...copies.values()].flatMap((layers) => [...layers.values()])) {
    const { size: _size, ...record } = start.get(layer) ?? {};
    // Neither file has the size that it gets.
    if (!isDeepEqual(start.get(layer), changed.get(layer))) start.set(layer, record);
  }
  return [start, changed];
}

/** Notes which layer of the frame was which one of the component. Answers whether all still are. */
function pairLayers(
  from: Records,
  component: string,
  other: Records,
  frame: string,
  pairs: Map<string, string>,
): boolean {
  const [layers, copies] = [childrenOf(from, component), childrenOf(other, frame)];
  return (
    layers.length === copies.length &&
    layers.every((layer, k) => {
      for (const name of namesOf(from.get(layer))) pairs.set(name, copies[k]);
      return !from.has(copies[k]) && pairLayers(from, layer, other, copies[k], pairs);
    })
  );
}

/** Instances that show the frame within theirs name its own layers. */
function withOwnLayers(
  record: Fig.NodeChange,
  copies: ReadonlyMap<string, ReadonlyMap<string, string>>,
): Fig.NodeChange {
  const { symbolOverrides } = record.symbolData ?? {};
  const renamed = symbolOverrides?.map((override) => {
    const guids = override.guidPath?.guids ?? [];
    const at = guids.findIndex((guid) => copies.has(guidToString(guid)));
    const layer = at >= 0 && guids[at + 1] && copies.get(guidToString(guids[at]))?.get(guidToString(guids[at + 1]));
    if (!layer) return override;
    return { ...override, guidPath: { guids: [...guids.slice(0, at), parseGuid(layer), ...guids.slice(at + 2)] } };
  });
  return renamed ? { ...record, symbolData: { ...record.symbolData, symbolOverrides: renamed } } : record;
}

/** What an instance says of itself. */
function own({
  type: _type,
  symbolData: _shown,
  derivedSymbolData: _places,
  derivedSymbolDataLayoutVersion: _version,
  componentPropAssignments: _choices,
  ...record
}: Fig.NodeChange = {}): Fig.NodeChange {
  return record;
}

function changedFields(before: Fig.NodeChange = {}, { guidPath: _way, ...now }: Fig.NodeChange): Fig.NodeChange {
  return Object.fromEntries(
    Object.entries(now).filter(([field, value]) => !isDeepEqual(value, Reflect.get(before, field))),
  );
}

/** The layer with what an instance around it has said of it, or of what lies in it. */
function withOverride(
  layer: Fig.NodeChange,
  way: readonly Fig.GUID[],
  { overriddenSymbolID, ...fields }: Fig.NodeChange,
): Fig.NodeChange {
  const { symbolData } = layer;
  const symbolID = (!way.length && overriddenSymbolID) || symbolData?.symbolID;
  if (!symbolID) return { ...layer, ...fields };
  const guids = way.length ? [...way] : [symbolID];
  const said = way.length && overriddenSymbolID ? { ...fields, overriddenSymbolID } : fields;
  const symbolOverrides = [...(symbolData?.symbolOverrides ?? []), { guidPath: { guids }, ...said }];
  return { ...layer, ...(!way.length && fields), symbolData: { ...symbolData, symbolID, symbolOverrides } };
}

/** What an instance has newly chosen to show or hide with the properties of its component. */
function chosenVisibility(
  from: Records,
  before: Fig.NodeChange | undefined,
  now: Fig.NodeChange | undefined,
): readonly (readonly [layer: string, visible: boolean])[] {
  const known = before?.componentPropAssignments ?? [];
  const chosen = (now?.componentPropAssignments ?? []).filter((each) => !known.some((one) => isDeepEqual(one, each)));
  return chosen.flatMap(({ defID, value: { boolValue } = {} }) =>
    [...from.values()].flatMap((record) => {
      const isShown = record.componentPropRefs?.some(
        (each) => each.componentPropNodeField === 'VISIBLE' && isDeepEqual(each.defID, defID),
      );
      return isShown && boolValue !== undefined ? namesOf(record).map((name) => [name, boolValue] as const) : [];
    }),
  );
}

/** What instances call a layer. Copied components call theirs like the first one. */
function namesOf({ guid, overrideKey }: Fig.NodeChange = {}): readonly string[] {
  return [guid, overrideKey].flatMap((name) => (name ? [guidToString(name)] : []));
}
