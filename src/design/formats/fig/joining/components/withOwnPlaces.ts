import { guidToString } from '../../identifiers/figGuid';
import { usualNode } from '../../records/blankNode';
import type * as Fig from '../../schema/FigRecords';
import { placeOf, takenOver } from '../../writing/components/ownPlace';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A new instance is locked or a mask where its component was that at the device that made it, and keeps to the same edges. Files say so only where the two
 * differ, so it is said here where somebody else has changed the component meanwhile. Answers with the same file where there are none.
 */
export function withOwnPlaces(file: Records, from: Records, other: Records): Records {
  const placed = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    const component = componentOf(record);
    if (component === undefined || component === componentOf(other.get(guid))) return [];
    const versions = [from, file, other].map((records) => records.get(component));
    if (!versions.every(Boolean)) return [];
    const [before, own, theirs] = versions.map(placeIn);
    const changed = [...theirs].filter(([field, value]) => value !== before.get(field) && value !== own.get(field));
    const said = Object.fromEntries(changed.map(([field]) => [field, own.get(field)]));
    return changed.length ? [[guid, { ...said, ...record }]] : [];
  });
  return placed.length ? new Map([...file, ...placed]) : file;
}

function componentOf({ symbolData }: Fig.NodeChange = {}): string | undefined {
  return symbolData?.symbolID && guidToString(symbolData.symbolID);
}

/** What instances take over of how their component stands, unless their record says otherwise. */
function placeIn(component: Fig.NodeChange = {}): ReadonlyMap<string, unknown> {
  const said = new Map(Object.entries(component));
  const usual = takenOver.flatMap((field) => Object.entries(placeOf(usualNode('INSTANCE'), field)));
  return new Map(usual.map(([field, value]) => [field, said.get(field) ?? value]));
}
