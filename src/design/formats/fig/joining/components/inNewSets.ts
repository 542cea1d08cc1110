import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A component gives its properties to the set that comes around it with its second variant. Where `file` has changed these meanwhile, it says so of the set that
 * `other` has made, as if that had been there `from` the start.
 */
export function inNewSets(from: Records, file: Records, other: Records): readonly [from: Records, file: Records] {
  const propertiesOf = (records: Records, guid: string) => records.get(guid)?.componentPropDefs ?? [];
  const moved = [...other].flatMap(([guid, component]) => {
    const home = parentOf(component) ?? '';
    const set = from.has(home) ? undefined : other.get(home);
    const [known, now] = [from, file].map((records) => propertiesOf(records, guid));
    const isChanged = file.has(guid) && known.length > 0 && !isDeepEqual(known, now);
    return set?.componentPropDefs && isChanged && !propertiesOf(other, guid).length ? [{ guid, home, set }] : [];
  });
  const withSets = (records: Records) => {
    const placed = new Map(records);
    for (const { guid, home, set } of moved) {
      const { componentPropDefs = [], ...component } = records.get(guid) ?? {};
      const own = set.componentPropDefs?.filter(({ type }) => type === 'VARIANT') ?? [];
      placed.set(guid, component).set(home, { ...set, componentPropDefs: [...own, ...componentPropDefs] });
    }
    return placed;
  };
  return moved.length ? [withSets(from), withSets(file)] : [from, file];
}
