/*
 * Turns a page's raw guide list into the scene's guides, dropping each entry whose offset isn't
 * finite or whose axis is neither X nor Y.
 */
import type { Guide } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** A page's ruler guides. What isn't one is left out. */
export function convertGuides(guides: unknown): readonly Guide[] {
  return Array.isArray(guides) ? guides.flatMap(readGuide) : [];
}

function readGuide(guide: Partial<Fig.Guide> | null, place: number): Guide[] {
  const { axis, offset, guid } = guide ?? {};
  if (!Number.isFinite(offset) || (axis !== 'X' && axis !== 'Y')) return [];
  const figGuid =
    guid && Number.isFinite(guid.sessionID) && Number.isFinite(guid.localID)
      ? { sessionID: guid.sessionID, localID: guid.localID }
      : undefined;
  // Without a usable guid the id takes the entry's place in the raw list, dropped entries
  // included: a guide after one bad entry is `guide:1`.
  return [
    {
      id: figGuid ? `fig-guide:${figGuid.sessionID}:${figGuid.localID}` : `guide:${place}`,
      axis: axis === 'X' ? 'x' : 'y',
      position: offset as number, // it is finite
      ...(figGuid && { figGuid }),
    },
  ];
}
