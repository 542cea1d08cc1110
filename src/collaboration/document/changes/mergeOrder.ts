import { projectLimits } from '#animation/document';
import { joinOrders } from '#basics';

const orderFields: ReadonlySet<string | undefined> = new Set(['layerOrder', 'effectOrder', 'compositionOrder']);

/** Whether the path is that of a list of ids, which two people may change at the same time. */
export const isOrderPath = (path: readonly string[]) => orderFields.has(path.at(-1));

/** `joinOrders` for values that come from elsewhere. */
export function mergeOrder(now: unknown, before: unknown, after: unknown): readonly string[] | undefined {
  return isIds(now) && isIds(before) && isIds(after) ? joinOrders(now, before, after) : undefined;
}

/** Whether the value is a list of ids as a project may have it; no other is longer than that of its layers. */
function isIds(value: unknown): value is readonly string[] {
  return Array.isArray(value) && value.length <= projectLimits.layers && value.every((id) => typeof id === 'string');
}
