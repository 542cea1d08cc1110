/*
 * Thins eight keys one pixel apart and expects each third one, plus the selected one.
 */
import { expect, test } from 'vitest';
import { keysApart } from './keysApart';

test('of keys on every pixel each third can be pressed, and the selected one', () => {
  const keys = [0, 1, 2, 3, 4, 5, 6, 7];
  // Key 4 stays without becoming the new point of reference: 6 is measured from 3.
  expect(
    keysApart(
      keys,
      (x) => [x, 0],
      (x) => x === 4,
    ),
  ).toEqual([0, 3, 4, 6]);
});
