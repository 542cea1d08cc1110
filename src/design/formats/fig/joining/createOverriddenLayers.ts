import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Finds the layers of components, each within an instance of the one before, that an instance names where it changes the last of them. */
export function createOverriddenLayers(records: Records) {
  const contents = new Map<string, string[]>();
  for (const [guid, record] of records) {
    const home = parentOf(record) ?? '';
    contents.set(home, [...(contents.get(home) ?? []), guid]);
  }
  const layerIn = (home: string, name: string): string | undefined => {
    for (const guid of contents.get(home) ?? []) {
      const found = isCalled(records.get(guid), name) ? guid : layerIn(guid, name);
      if (found) return found;
    }
    return undefined;
  };
  return (instance: Fig.NodeChange, { guidPath }: Fig.NodeChange): readonly string[] => {
    const layers: string[] = [];
    let shown = instance.symbolData?.symbolID;
    for (const name of guidPath?.guids ?? []) {
      const layer = shown && layerIn(guidToString(shown), guidToString(name));
      if (!layer) break;
      layers.push(layer);
      shown = records.get(layer)?.symbolData?.symbolID;
    }
    return layers;
  };
}

/** Copied components name their layers like the first one. */
function isCalled(record: Fig.NodeChange | undefined, name: string): boolean {
  return [record?.guid, record?.overrideKey].some((guid) => guid !== undefined && guidToString(guid) === name);
}
