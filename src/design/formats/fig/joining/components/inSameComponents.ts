import { isDeepEqual } from '#basics';
import { pairLayers } from '#design/scene';
import { parseGuid } from '../../identifiers/figGuid';
import type { ExpansionOptions } from '../../instances/ExpansionOptions';
import { expandSource } from '../../instances/expandSource';
import type { Occurrence } from '../../instances/Occurrence';
import { pathOf } from '../../instances/OverrideEntry';
import { followPath, isFound } from '../../instances/occurrencePaths';
import { buildSourceIndex, type SourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Files = readonly [from: Records, own: Records, other: Records];

/**
 * A file and the two that were made from it, as if their instances showed the same components. Where one device has swapped a component, what the other one
 * says of its layers is said of those that have taken their place, as if it had been changed before the swap.
 */
export function inSameComponents(files: Files): Files {
  const [from, own, other] = files;
  const hasSwapped = ([guid, record]: readonly [string, Fig.NodeChange]) =>
    from.has(guid) && !isDeepEqual(choicesOf(from.get(guid)), choicesOf(record));
  if (![...own, ...other].some(hasSwapped)) return files;
  // What one of them has made shows something else with what the other one's file has in its components.
  const added = [...own, ...other].filter(([guid, { type }]) => type === 'INSTANCE' && !from.has(guid));
  const indexes = files.map((file) => buildSourceIndex([...new Map([...added, ...file]).values()]));
  const carried = files.map((file) => new Map(file));
  for (const guid of new Set([...own.keys(), ...other.keys()])) {
    const versions = files.map((file) => file.get(guid));
    const said = versions.map((version) => version?.symbolData);
    if (!said.some((each) => each?.symbolOverrides) || said.every((each) => isDeepEqual(each, said[0]))) continue;
    const shown = indexes.map((index) => unfold(index, guid));
    const heirs = findHeirs(indexes, shown);
    for (const [k, version] of versions.entries()) {
      const instance = shown[k]?.layer;
      if (version && instance && heirs.size) carried[k].set(guid, withHeirs(version, instance, heirs));
    }
  }
  const [before, edited, newer] = carried;
  return [before, edited, newer];
}

/** What decides which components an instance shows. */
function choicesOf({ symbolData, componentPropAssignments }: Fig.NodeChange = {}): unknown {
  const within = symbolData?.symbolOverrides?.flatMap(({ guidPath, overriddenSymbolID, ...override }) =>
    overriddenSymbolID || override.componentPropAssignments
      ? [{ guidPath, overriddenSymbolID, assignments: override.componentPropAssignments }]
      : [],
  );
  return [symbolData?.symbolID, componentPropAssignments ?? [], within ?? []];
}

/** A layer that an instance shows in one of the files, and how overrides name it there. */
interface Shown {
  readonly layer: Occurrence;
  readonly path: readonly string[];
}

type Versions = readonly (Shown | undefined)[];

function unfold(index: SourceIndex, guid: string): Shown | undefined {
  if (index.sources.get(guid)?.type !== 'INSTANCE') return undefined;
  return { layer: expandSource(index, guid, 'INSTANCE', lenient), path: [] };
}

const pass = () => {};
const lenient: ExpansionOptions = {
  onUnresolvedProperty: pass,
  onUnresolvedAssignment: pass,
  onMissingComponent: pass,
  onMissingSlotContent: pass,
};

/** How overrides name what has taken the place of a layer, for each that has another name for them by that. */
function findHeirs(
  indexes: readonly SourceIndex[],
  versions: Versions,
  around: readonly string[] = [],
): ReadonlyMap<Occurrence, readonly string[]> {
  const [before, own, other] = versions;
  const heirs = new Map<Occurrence, readonly string[]>();
  const known = before?.layer.mainComponentId;
  // What stands in for a deleted component is no choice.
  if (known && indexes.some(({ sources }) => !sources.has(known))) return heirs;
  const shown = !other || (own && own.layer.mainComponentId !== known) ? own : other;
  const index = indexes[versions.indexOf(shown)];
  if (!shown) return heirs;
  const sources = versions.map((version, k) =>
    version ? layersByHeir([version.layer, indexes[k]], [shown.layer, index]) : new Map<Occurrence, Occurrence>(),
  );
  for (const heir of layersWithin(shown.layer)) {
    const path = [...around, nameOf(heir)];
    const places = sources.map((layers, k): Shown | undefined => {
      const layer = layers.get(heir);
      return layer && { layer, path: [...(versions[k]?.path ?? []), nameOf(layer)] };
    });
    for (const place of places)
      if (place && place.layer.properties.type === heir.properties.type && !isDeepEqual(place.path, path))
        heirs.set(place.layer, path);
    if (heir.mainComponentId !== null)
      for (const [layer, name] of findHeirs(indexes, places, path)) heirs.set(layer, name);
  }
  return heirs;
}

/** Published layers go by the key that all copies of their component share. */
const nameOf = ({ overrideKey, sourceId }: Occurrence) => overrideKey ?? sourceId;

/** Those of nested instances have paths of their own. */
function layersWithin({ children }: Occurrence): readonly Occurrence[] {
  return children.flatMap((child) => [child, ...(child.mainComponentId === null ? layersWithin(child) : [])]);
}

type Side = readonly [layer: Occurrence, index: SourceIndex];

function layersByHeir(from: Side, to: Side): ReadonlyMap<Occurrence, Occurrence> {
  if (from[0].mainComponentId !== to[0].mainComponentId)
    return new Map(pairsByName(from, to).map(([layer, heir]) => [heir, layer]));
  const known = new Map(layersWithin(from[0]).map((layer) => [layer.sourceId, layer]));
  return new Map(
    layersWithin(to[0]).flatMap((heir) => {
      const layer = known.get(heir.sourceId);
      return layer ? [[heir, layer]] : [];
    }),
  );
}

function pairsByName(from: Side, to: Side): readonly (readonly [Occurrence, Occurrence])[] {
  const [layers, heirs] = [from, to].map(([{ children }, index]) =>
    children.map((layer) => ({ layer, type: layer.properties.type, name: index.sources.get(layer.sourceId)?.name })),
  );
  return pairLayers(layers, heirs).flatMap(([{ layer }, { layer: heir }]) => {
    const isPlain = layer.mainComponentId === null && heir.mainComponentId === null;
    return [[layer, heir], ...(isPlain ? pairsByName([layer, from[1]], [heir, to[1]]) : [])];
  });
}

/** The record with what it says of layers said of their heirs. */
function withHeirs(
  record: Fig.NodeChange,
  instance: Occurrence,
  heirs: ReadonlyMap<Occurrence, readonly string[]>,
): Fig.NodeChange {
  const carry = (entries: readonly Fig.NodeChange[]) => {
    const names = entries.map(({ guidPath }) => {
      const layer = followPath(instance, pathOf(guidPath));
      return isFound(layer) ? heirs.get(layer) : undefined;
    });
    // What was left behind there from earlier swaps means nothing.
    const taken = new Set(names.flatMap((name) => name?.join() ?? []));
    return entries.flatMap((entry, k) => {
      const name = names[k];
      if (name) return [{ ...entry, guidPath: { guids: name.map(parseGuid) } }];
      return taken.has(pathOf(entry.guidPath).join()) ? [] : [entry];
    });
  };
  const { symbolData, derivedSymbolData } = record;
  return {
    ...record,
    ...(symbolData?.symbolOverrides && {
      symbolData: { ...symbolData, symbolOverrides: carry(symbolData.symbolOverrides) },
    }),
    ...(derivedSymbolData && { derivedSymbolData: carry(derivedSymbolData) }),
  };
}
