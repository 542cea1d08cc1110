/*
 * Holds `sameJson` to its definition: for each pair it must say what comparing the results of
 * `JSON.stringify` says, be that yes or no.
 */
import { expect, test } from 'vitest';
import { sameJson } from './sameJson';

test.each<[string, unknown, unknown]>([
  ['equal records', { a: [1, { b: 'x' }] }, { a: [1, { b: 'x' }] }],
  ['another order of keys', { a: 1, b: 2 }, { b: 2, a: 1 }],
  ['a longer list', [1], [1, 2]],
  ['an empty list and an empty record', { a: [] }, { a: {} }],
  ['a field that is only named', { a: 1, b: undefined }, { a: 1 }],
  ['numbers without a text of their own', { a: Number.NaN, b: -0 }, { a: null, b: 0 }],
  ['a number and its text', { a: 1 }, { a: '1' }],
  ['nothing and a record', null, {}],
])('%s compare as their JSON texts do', (_, a, b) => {
  expect(sameJson(a, b)).toBe(JSON.stringify(a) === JSON.stringify(b));
  // Asked both ways round, since the longer list or the additional key may be on either side.
  expect(sameJson(b, a)).toBe(JSON.stringify(a) === JSON.stringify(b));
});
