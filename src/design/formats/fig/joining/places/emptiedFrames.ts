import type * as Fig from '../../schema/FigRecords';
import { parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Frames and groups that a file has made around some layers, and that have lost them all now that these are `placed` as somebody else has done. */
export function emptiedFrames(from: Records, file: Records, placed: Records): ReadonlySet<string> {
  const [made, kept] = [file, placed].map((records) => new Set(Array.from(records.values(), parentOf)));
  return new Set(
    [...file].flatMap(([guid, record]) =>
      record.type === 'FRAME' && !from.has(guid) && made.has(guid) && !kept.has(guid) && !isDrawn(record) ? [guid] : [],
    ),
  );
}

function isDrawn({ fillPaints = [], strokePaints = [], effects = [] }: Fig.NodeChange): boolean {
  return [...fillPaints, ...strokePaints, ...effects].some(({ visible = true }) => visible);
}
