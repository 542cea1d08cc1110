import { isDeepEqual } from '#basics';
import { readDesign } from '../import/readDesign';
import { serializeDesignSync } from '../saving/serializeDesign';
import type * as Fig from '../schema/FigRecords';
import { withoutLayout, withoutOrder } from './records/joinRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * A file without any edits as it is saved here. Others word much of it in another way, which the first save changes on each device: next to this, only edits
 * are edits.
 */
export function savedAnew(file: Uint8Array): Uint8Array {
  return serializeDesignSync(readDesign(file).graph);
}

/** Whether both devices say something in the same new way. */
export function isSaidAnew(from: Records, own: Records, other: Records): boolean {
  const said = (record: Fig.NodeChange) => withoutLayout(withoutOrder(record));
  return [...from].some(([guid, record]) => {
    const [mine, theirs] = [own.get(guid), other.get(guid)];
    if (!mine || !theirs) return false;
    return !isDeepEqual(said(record), said(mine)) && isDeepEqual(said(mine), said(theirs));
  });
}
