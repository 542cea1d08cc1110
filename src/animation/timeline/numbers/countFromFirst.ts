import { isDeepEqual } from '#basics';

/**
 * Lets each number that an arrow key runs through change what was there at first, as if it had been typed: a ready motion would grow with all of them.
 * `asked` is what else the change depends on. Where that is new, or somebody has done something else since, it begins with what there is.
 */
export function countFromFirst<Changed extends { readonly id: string }>() {
  let asked: unknown;
  const made = new Map<string, { first: Changed; changed: Changed }>();

  return (now: Changed, asks: unknown, change: (first: Changed) => Changed): Changed => {
    if (!isDeepEqual(asks, asked)) made.clear();
    asked = asks;
    const last = made.get(now.id);
    // A shared project has it as another object.
    const first = last && isDeepEqual(last.changed, now) ? last.first : now;
    const changed = change(first);
    made.set(now.id, { first, changed });
    return changed;
  };
}
