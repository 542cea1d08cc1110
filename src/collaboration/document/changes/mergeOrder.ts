import { projectLimits } from '#animation/document';
import { isDeepEqual } from '#basics';

const orderFields: ReadonlySet<string | undefined> = new Set(['layerOrder', 'effectOrder', 'compositionOrder']);

/** Whether the path is that of a list of ids, which two people may change at the same time. */
export const isOrderPath = (path: readonly string[]) => orderFields.has(path.at(-1));

/**
 * The ids as they are now, with what a change did to them as they were: what one person adds or removes stands beside what the other did.
 * Nothing when both have moved the same ids about, each in another way.
 */
export function mergeOrder(now: unknown, before: unknown, after: unknown): readonly string[] | undefined {
  if (!isIds(now) || !isIds(before) || !isIds(after)) return undefined;
  const [areNow, wereBefore, areAfter] = [new Set(now), new Set(before), new Set(after)];
  const lasting = (ids: readonly string[]) =>
    ids.filter((id) => areNow.has(id) && wereBefore.has(id) && areAfter.has(id));
  const isMovedNow = !isDeepEqual(lasting(now), lasting(before));
  if (isMovedNow && ![before, now].some((ids) => isDeepEqual(lasting(after), lasting(ids)))) return undefined;

  const [moved, other] = isMovedNow ? [now, after] : [after, now];
  const kept = moved.filter((id) => !wereBefore.has(id) || (areNow.has(id) && areAfter.has(id)));
  // Whatever the other one has added stays behind the same neighbour.
  const start: string[] = [];
  const places = new Map(kept.map((id) => [id, [id]]));
  let place = start;
  for (const id of other) {
    const own = places.get(id);
    if (own) place = own;
    else if (!wereBefore.has(id)) place.push(id);
  }
  return [start, ...places.values()].flat();
}

/** Whether the value is a list of ids as a project may have it; no other is longer than that of its layers. */
function isIds(value: unknown): value is readonly string[] {
  return Array.isArray(value) && value.length <= projectLimits.layers && value.every((id) => typeof id === 'string');
}
