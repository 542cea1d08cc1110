/*
 * Checks which changes of two versions a join is said to have lost. The cases give only what
 * differs from `base`; `statements` turns each version into the map that `lostInJoin` reads.
 */
import { expect, test } from 'vitest';
import { lostInJoin } from './lostInJoin';

type Things = Readonly<Record<string, object>>;
const statements = (things: Things) => new Map(Object.entries(things).map(([name, thing]) => [name, { ...thing }]));

const base = { box: { x: 1, y: 1 }, star: { x: 1 }, list: { order: ['box', 'star'] } };

test.each<[string, Things, Things, Things, string[]]>([
  ['all of both', { box: { x: 2, y: 1 } }, { box: { x: 1, y: 2 } }, { box: { x: 2, y: 2 } }, []],
  ['a value too little', { box: { x: 2, y: 1 } }, { box: { x: 1, y: 2 } }, { box: { x: 2, y: 1 } }, ['box y']],
  ['a field that one removed', { box: { x: 1 } }, {}, {}, ['box y']],
  ['one of two values for the same', { star: { x: 2 } }, { star: { x: 3 } }, { star: { x: 3 } }, []],
  ['a new thing too little', { own: {} }, { other: {} }, { other: {} }, ['own']],
  ['a thing twice', { own: {} }, {}, { own: {}, 'own again': {} }, ['own again']],
  [
    'another order, beside a new thing',
    { list: { order: ['star', 'box'] } },
    { new: {}, list: { order: ['box', 'new', 'star'] } },
    { new: {}, list: { order: ['box', 'star', 'new'] } },
    ['list order'],
  ],
])('a join with %s', (_, own, other, joined, lost) => {
  // Things are replaced whole, not field by field: `{ box: { x: 1 } }` is a box without `y`, and
  // `{}` leaves all as in `base`.
  const [from, ...versions] = [{}, own, other, joined].map((changes) => statements({ ...base, ...changes }));
  expect(lostInJoin(from, [versions[0], versions[1]], versions[2])).toEqual(lost);
});

test('a join may lack what one has deleted, but not what the other one has changed meanwhile', () => {
  const [from, changed] = [base, { ...base, box: { x: 2, y: 1 } }].map(statements);
  const { box: _, ...rest } = base;
  const without = statements(rest);
  // The other version left the box as it was, so the deletion stands and nothing is lost.
  expect(lostInJoin(from, [without, from], without)).toEqual([]);
  // Here the other one set `x` from 1 to 2, so the box itself is missing.
  expect(lostInJoin(from, [without, changed], without)).toEqual(['box']);
});
