import { isDeepEqual } from '#basics';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';

/** What instances around them call the instances of some files. */
type InstanceNames = ReadonlySet<string>;

export function instanceNamesIn(files: readonly ReadonlyMap<string, Fig.NodeChange>[]): InstanceNames {
  const instances = files.flatMap((records) => [...records.values()].filter(({ type }) => type === 'INSTANCE'));
  const names = instances.flatMap(({ guid, overrideKey }) => [guid, overrideKey]);
  return new Set(names.flatMap((name) => (name ? [guidToString(name)] : [])));
}

/**
 * The sizes that `edits` of an instance, the first of which counts, have given to instances within it. Nothing else in the file tells how large those are that
 * show another component now.
 */
export function changedInstanceSizes(
  before: Fig.NodeChange | undefined,
  edits: readonly (Fig.NodeChange | undefined)[],
  names: InstanceNames,
): Fig.NodeChange[] {
  const known = sizesWithin(before);
  const changed = edits.flatMap((instance) =>
    Array.from(sizesWithin(instance)).filter(([way, { guidPath, size }]) => {
      const layer = guidPath?.guids?.at(-1);
      return layer && names.has(guidToString(layer)) && !isDeepEqual(size, known.get(way)?.size);
    }),
  );
  return [...new Map(changed.toReversed()).values()];
}

function sizesWithin(instance: Fig.NodeChange | undefined): ReadonlyMap<string, Fig.NodeChange> {
  const layers = instance?.derivedSymbolData ?? [];
  return new Map(
    layers.flatMap(({ guidPath, size }) =>
      guidPath?.guids && size ? [[guidPath.guids.map(guidToString).join(), { guidPath, size }]] : [],
    ),
  );
}
