import { guidToString } from '../../identifiers/figGuid';
import { findRecordsBelow, mainComponentOf } from '../../instances/recordPaths';
import { buildSourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';

/** Finds the layers of components, each within an instance of the one before, that an instance names where it changes the last of them. */
export function createOverriddenLayers(records: ReadonlyMap<string, Fig.NodeChange>) {
  const index = buildSourceIndex([...records.values()]);
  return (instance: Fig.NodeChange, { guidPath }: Fig.NodeChange): readonly string[] => {
    const layers: string[] = [];
    let shown = instance.symbolData?.symbolID;
    for (const name of guidPath?.guids ?? []) {
      const component = shown && mainComponentOf(index, guidToString(shown));
      const [layer] = component ? findRecordsBelow(index, component, guidToString(name)) : [];
      if (!layer?.record.guid) break;
      layers.push(guidToString(layer.record.guid));
      shown = layer.record.symbolData?.symbolID;
    }
    return layers;
  };
}
