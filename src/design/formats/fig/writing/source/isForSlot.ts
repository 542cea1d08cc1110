import type * as Fig from '../../schema/FigRecords';

/** What lies in a slot is written anew, under another name. */
export function isForSlot({ varValue }: Fig.ComponentPropAssignment): boolean {
  return varValue?.value?.slotContentIdValue !== undefined;
}
