import type { KiwiSchema } from '../../kiwi/KiwiSchema';
import type { NodeChange } from '../schema/FigRecords';

/** Files of 2020 have one word for the padding left and right, and one for above and below. Later ones take that for the left and the top alone. */
export function hasOlderPaddings({ definitions }: KiwiSchema): boolean {
  const record = definitions.find(({ name }) => name === 'NodeChange');
  return record !== undefined && !record.fields.some(({ name }) => name === 'stackPaddingRight');
}

/** What of such a file is read later knows by these. */
const olderRecords = new WeakSet<NodeChange>();

export function noteOlderPaddings(record: NodeChange): void {
  olderRecords.add(record);
  completePaddings(record, record);
}

/** Says all four paddings of a record and of what it changes in its instance. `header`: what was read of the record first. */
export function completePaddings(record: NodeChange, header: NodeChange): void {
  if (!olderRecords.has(header)) return;
  for (const each of [record, ...(record.symbolData?.symbolOverrides ?? [])]) {
    const { stackHorizontalPadding, stackVerticalPadding } = each;
    if (stackHorizontalPadding !== undefined) each.stackPaddingRight = stackHorizontalPadding;
    if (stackVerticalPadding !== undefined) each.stackPaddingBottom = stackVerticalPadding;
  }
}
