/*
 * Checks the keys that put siblings in order: single keys between two others, keys with an ending,
 * and whole lists of siblings. The last test puts many keys between others and compares the result
 * with a sorted copy.
 */
import { expect, test } from 'vitest';
import { assignOrderKeys } from './assignOrderKeys';
import { fractionalPosition, orderKeyBetween, orderKeyBetweenWithSuffix } from './orderKeys';

// Digits run from "!" (33) to "~" (126), and an absent bound counts as 32 or 127. So "a" (97)
// without an upper bound gives 112, "p".
test.each([
  [null, null, 'O'],
  ['a', null, 'p'],
  [null, 'a', '@'],
  ['a', 'b', 'aO'],
  ['~', null, '~O'],
  ['', '!5', '!*'],
  ['', '!!', '!'],
  ['b', 'a', null],
  ['a', 'a', null],
  ['', '!', null],
])('between %j and %j lies %j', (lower, upper, key) => {
  expect(orderKeyBetween(lower, upper)).toBe(key);
});

test.each([
  ['a', null, 'x', 'px'],
  ['a', 'b', 'x', 'aOx'],
  ['b', 'a', 'x', 'px'],
  ['a', 'aP', '~', 'a8~'],
  ['a', 'a"', '~', 'a!~'],
  ['', '!!', '~', '!'],
])('between %j and %j with the ending %j lies %j', (lower, upper, suffix, key) => {
  expect(orderKeyBetweenWithSuffix(lower, upper, suffix)).toBe(key);
});

// In the last case nothing fits between "a" and "a!", so the third sibling gives up its key as
// well.
test.each([
  ['new siblings', [null, undefined, ''], ['!', '"', '#']],
  ['siblings in order', ['!', 'a', 'b~'], ['!', 'a', 'b~']],
  ['one moved to the start', ['b', null, 'a'], ['!', '"', 'a']],
  ['the lowest key moved behind another', ['a', '!'], ['a', 'p']],
  ['two with the same key', ['a', 'a'], ['!', 'a']],
  ['one between neighbours', ['a', null, 'b'], ['a', 'aO', 'b']],
  ['one where there is no room', ['a', null, 'a!'], ['a', 'p', 'w']],
])('%s get keys in their order', (_, keys, assigned) => {
  expect(assignOrderKeys(keys)).toEqual(assigned);
});

test('positions and whatever is put between them stay in order', () => {
  const keys = Array.from({ length: 300 }, (_, index) => fractionalPosition(index));
  expect([keys[93], keys[94], keys[188]]).toEqual(['~', '~!', '~~!']);
  // A fixed seed makes each run put in the same keys.
  let seed = 1;
  for (let count = 0; count < 2000; count++) {
    seed = (seed * 48271) % 2147483647;
    // Every other key goes to one of the first nine places, where room gets scarce and keys grow
    // long.
    const place = 1 + (seed % (count % 2 ? keys.length - 1 : 9));
    const key = orderKeyBetween(keys[place - 1], keys[place]);
    if (key !== null) keys.splice(place, 0, key);
  }
  expect(keys.length).toBeGreaterThan(1000);
  expect(keys).toEqual(keys.toSorted((a, b) => (a < b ? -1 : 1)));
});
