/*
 * Walks one limit of two tries in 1000 ms through its whole life, with a clock that the test sets
 * by hand.
 */
import { expect, test } from 'vitest';
import { createTryLimit } from './tryLimit';

test('tries come back with time, with a success, and one by one', () => {
  let now = 0;
  const limit = createTryLimit(2, 1000, () => now);
  const takes = (count: number) => Array.from({ length: count }, () => limit.take('anna'));
  expect(takes(3)).toEqual([true, true, false]);
  expect(limit.take('boris')).toBe(true);
  // Anna's count falls from 2 to 1, which leaves room for one try.
  limit.giveBack('anna');
  expect(takes(2)).toEqual([true, false]);
  limit.forget('anna');
  expect(takes(3)).toEqual([true, true, false]);
  now = 1000;
  expect(takes(3)).toEqual([true, true, false]);
});
