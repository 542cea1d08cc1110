import { readAssignedValue } from '../../components/propertyValues';
import type * as Fig from '../../schema/FigRecords';

/** The frames whose contents an instance has put into slots. */
export function slotContentsOf({ componentPropAssignments = [], symbolData }: Fig.NodeChange): readonly string[] {
  const within = symbolData?.symbolOverrides?.flatMap((override) => override.componentPropAssignments ?? []) ?? [];
  return [...componentPropAssignments, ...within].flatMap((each) => readAssignedValue(each)?.slotContentId ?? []);
}

export function isSlot(record: Fig.NodeChange | undefined): boolean {
  return Boolean(
    record?.componentPropRefs?.some(({ componentPropNodeField }) => componentPropNodeField === 'SLOT_CONTENT_ID'),
  );
}
