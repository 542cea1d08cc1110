import type { NodeChange } from '../schema/FigRecords';

/**
 * Files of 2020 have one word for the padding left and right, and one for above and below, and each layer says how it stands across its row or column.
 * Later ones take these for the padding on the left and at the top alone, and for how a frame has its layers stand. So do those that were saved since.
 */
export function hasOlderLayouts(version: number, records: readonly NodeChange[]): boolean {
  return version <= lastVersion && !records.some((record) => laterPaddings.some((field) => field in record));
}

const lastVersion = 3;

/** What tells the two apart. */
export const laterPaddings = ['stackPaddingRight', 'stackPaddingBottom'] as const;

/** What of such a file is read later knows by these. */
const olderRecords = new WeakSet<NodeChange>();

export function noteOlderLayout(record: NodeChange): void {
  olderRecords.add(record);
  completeLayout(record, record);
}

/** Says in today's words what a record means, and what it changes in its instance. `header`: what was read of the record first. */
export function completeLayout(record: NodeChange, header: NodeChange): void {
  if (!olderRecords.has(header)) return;
  for (const each of [record, ...(record.symbolData?.symbolOverrides ?? [])]) {
    const { stackHorizontalPadding, stackVerticalPadding, stackCounterAlign } = each;
    if (stackHorizontalPadding !== undefined) each.stackPaddingRight = stackHorizontalPadding;
    if (stackVerticalPadding !== undefined) each.stackPaddingBottom = stackVerticalPadding;
    if (stackCounterAlign !== undefined) {
      each.stackChildAlignSelf = stackCounterAlign;
      each.stackCounterAlignItems = 'MIN';
    }
  }
}
