import { isCollaborationId, isPlainRecord } from '../checks/plainRecords';
import { rejectCollaborationInput } from '../checks/refusals';

/** The records of a map in the order of their ids. Both must name the same ones; the texts say what is wrong otherwise. */
export function listInOrder<T extends { readonly id: string }>(
  records: Readonly<Record<string, T>>,
  order: readonly string[],
  [wrongOrder, wrongId]: readonly [wrongOrder: string, wrongId: string],
): T[] {
  if (
    !isPlainRecord(records) ||
    !Array.isArray(order) ||
    !order.every(isCollaborationId) ||
    new Set(order).size < order.length ||
    Object.keys(records).length !== order.length ||
    !order.every((id) => Object.hasOwn(records, id))
  )
    rejectCollaborationInput(wrongOrder);
  return order.map((id) => {
    const record = records[id];
    if (!isPlainRecord(record) || record.id !== id) rejectCollaborationInput(wrongId);
    return record;
  });
}
