import { isDeepEqual } from '#basics';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * The sizes that `edits` of an instance, the first of which counts, have given to instances within it. Nothing else in the file tells how large those are that
 * show another component now.
 */
export function changedInstanceSizes(
  before: Fig.NodeChange | undefined,
  edits: readonly (readonly [Fig.NodeChange | undefined, Records])[],
): Fig.NodeChange[] {
  const known = sizesWithin(before);
  const changed = edits.flatMap(([instance, records]) =>
    Array.from(sizesWithin(instance)).filter(([way, { guidPath, size }]) => {
      const layer = guidPath?.guids?.at(-1);
      const isInstance = layer && records.get(guidToString(layer))?.type === 'INSTANCE';
      return isInstance && !isDeepEqual(size, known.get(way)?.size);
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
