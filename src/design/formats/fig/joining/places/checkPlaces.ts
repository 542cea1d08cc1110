import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Refuses what would vanish: new instances of a component that was deleted elsewhere, and layers that were moved into each other. */
export function checkPlaces(joined: Records, versions: readonly Records[]): void {
  const placed = new Set<string>();
  for (const [guid, { symbolData }] of joined) {
    const component = symbolData?.symbolID && guidToString(symbolData.symbolID);
    if (component && !joined.has(component) && versions.some((records) => records.has(component)))
      throw new Error('An instance lacks the component that it shows');
    const way = new Set<string>();
    for (let at: string | undefined = guid; at && !placed.has(at); at = parentOf(joined.get(at))) {
      if (way.has(at)) throw new Error('Layers lie in each other');
      way.add(at);
    }
    for (const each of way) placed.add(each);
  }
}
