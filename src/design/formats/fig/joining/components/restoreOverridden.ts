import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from '../places/inSamePlaces';
import { createOverriddenLayers } from './createOverriddenLayers';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A layer that one device has deleted from a component stays where another one has changed it in an instance. Answers with what such layers lie in, which was
 * laid out without them.
 */
export function restoreOverridden(
  joined: Map<string, Fig.NodeChange>,
  before: Records,
  versions: readonly Records[],
): readonly string[] {
  const isLost = (guid: string) => !joined.has(guid) && isInComponent(joined, before, guid);
  if (![...before.keys()].some(isLost)) return [];
  const layersOf = createOverriddenLayers(before);
  const homes = new Set<string>();
  for (const [guid, instance] of joined) {
    const known = before.get(guid)?.symbolData?.symbolOverrides ?? [];
    const overrides = instance.symbolData?.symbolOverrides ?? [];
    const changed = overrides.filter((each) => !known.some((one) => isDeepEqual(one, each)));
    for (const layer of changed.flatMap((override) => layersOf(instance, override)).filter(isLost)) {
      const record = versions.find((file) => file.has(layer))?.get(layer);
      if (!record) continue;
      joined.set(layer, record);
      homes.add(parentOf(record) ?? '');
    }
  }
  return [...homes];
}

/** Whether it lies in a component that is still there. */
function isInComponent(joined: Records, before: Records, guid: string): boolean {
  const home = parentOf(before.get(guid));
  if (home === undefined) return false;
  return (before.get(home)?.type === 'SYMBOL' && joined.has(home)) || isInComponent(joined, before, home);
}
