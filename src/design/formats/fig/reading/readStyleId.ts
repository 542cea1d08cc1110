import { referenceToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

/** The id of the shared style's node; null where there is none, or only one that another file has. */
export function readStyleId(id: Fig.StyleId | undefined): string | null {
  return referenceToString(id?.guid) ?? null;
}
