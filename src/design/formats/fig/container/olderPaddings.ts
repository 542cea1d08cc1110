import type { NodeChange } from '../schema/FigRecords';

/**
 * Files of 2020 have one word for the padding left and right, and one for above and below. Later ones take that for the left and the top alone, and
 * so do those that were saved since.
 */
export function hasOlderPaddings(version: number, records: readonly NodeChange[]): boolean {
  return version <= lastVersion && !records.some((record) => laterPaddings.some((field) => field in record));
}

const lastVersion = 3;

/** What tells the two apart. */
export const laterPaddings = ['stackPaddingRight', 'stackPaddingBottom'] as const;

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
