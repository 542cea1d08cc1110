import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';

/** Whether a layer arranges what it holds otherwise than before, such as with another gap, which moves nothing where it holds one layer. */
export function arrangesAnew(before: Fig.NodeChange | undefined, now: Fig.NodeChange | undefined): boolean {
  return before !== undefined && now !== undefined && !isDeepEqual(layoutOf(before), layoutOf(now));
}

const layoutOf = (record: Fig.NodeChange) =>
  Object.fromEntries(Object.entries(record).filter(([field]) => /^(stack|grid|resizeToFit$|size$)/.test(field)));
