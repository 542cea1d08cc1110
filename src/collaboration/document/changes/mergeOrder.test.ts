/*
 * Makes random pairs of changes to one list of ids and checks what `mergeOrder` joins from them:
 * first which ids are there, then their order, then that one change can be taken back.
 */
import { expect, test } from 'vitest';
import { createChance } from '#platform/testing';
import { mergeOrder } from './mergeOrder';

test('of any two changes of a list both are there, unless each has moved the same ids another way', () => {
  const chance = createChance(3);
  let made = 0;
  const makeIds = (most: number) => Array.from({ length: chance.whole(0, most) }, () => `id${made++}`);
  const changed = (ids: readonly string[]) => {
    const kept = ids.filter(() => chance.is(0.8));
    // Moves the first id to the end, as a,b,c to b,c,a; an empty list stays empty.
    if (chance.is(0.4)) kept.push(...kept.splice(0, 1));
    return makeIds(3).reduce((list, id) => list.toSpliced(chance.whole(0, list.length), 0, id), kept);
  };
  for (let round = 0; round < 3000; round++) {
    const before = makeIds(6);
    const [now, after] = [changed(before), changed(before)];
    const lasting = (ids: readonly string[]) =>
      ids.filter((id) => [before, now, after].every((each) => each.includes(id))).join();
    // Equal orders count once, so two entries mean that both sides moved the lasting ids, but
    // differently.
    const moves = new Set([now, after].map(lasting).filter((order) => order !== lasting(before)));
    const merged = mergeOrder(now, before, after);
    if (!merged || moves.size > 1) {
      // Fails if only one holds: a refusal without two orders, or a result despite them.
      expect([merged, moves.size]).toEqual([undefined, 2]);
      continue;
    }
    // An old id that either side has deleted is gone.
    const isThere = (id: string) => !before.includes(id) || (now.includes(id) && after.includes(id));
    expect(merged.toSorted()).toEqual([...new Set([...now, ...after])].filter(isThere).sort());
    expect(lasting(merged)).toBe([...moves, lasting(before)][0]);
    // Taking the change back leaves what the other one has added.
    const added = now.filter((id) => !before.includes(id));
    expect(mergeOrder(merged, after, before)).toEqual(expect.arrayContaining(added));
  }
});
