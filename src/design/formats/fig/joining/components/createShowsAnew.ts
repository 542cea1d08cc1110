import { isDeepEqual } from '#basics';
import { guidToString, isGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Tells whether an instance has come to show something that was changed `elsewhere`. Only then do the places that its file says of what lies in it not fit that:
 * what it showed before has new ones in the other file, too.
 */
export function createShowsAnew(from: Records, elsewhere: Records) {
  let changed: readonly string[] | undefined;
  const changedGuids = () => {
    const guids = new Set([...from.keys(), ...elsewhere.keys()]);
    return [...guids].filter((guid) => !isDeepEqual(from.get(guid), elsewhere.get(guid)));
  };
  return (before: Fig.NodeChange | undefined, instance: Fig.NodeChange | undefined): boolean => {
    const known = new Set(guidsIn(before));
    const shown = new Set(guidsIn(instance).filter((guid) => !known.has(guid)));
    const isWithin = (guid: string | undefined): boolean =>
      guid !== undefined && (shown.has(guid) || isWithin(parentOf(from.get(guid) ?? elsewhere.get(guid))));
    if (!shown.size) return false;
    changed ??= changedGuids();
    return changed.some(isWithin);
  };
}

function guidsIn(value: unknown): readonly string[] {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return [];
  return isGuid(value) ? [guidToString(value)] : Object.values(value).flatMap(guidsIn);
}
