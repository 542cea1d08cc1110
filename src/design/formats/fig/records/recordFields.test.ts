/*
 * Checks that picking leaves out inherited fields and that clamping holds with and without an
 * upper bound.
 */
import { expect, test } from 'vitest';
import { clampValue, pickFields } from './recordFields';

test('only fields of the record itself are picked', () => {
  const record: { a?: number; b: number; toString?: unknown } = { a: 1, b: 2 };
  expect(pickFields(record, ['a', 'toString'])).toEqual({ a: 1 });
});

// 10 with a low of 5 and no high gives 5, since `low` then caps the value; 4 lies below it and
// stays.
test.each([
  [70, 3, 60, 60],
  [1, 3, 60, 3],
  [10, 5, undefined, 5],
  [4, 5, null, 4],
])('%i between %i and %s is %i', (value, low, high, clamped) => {
  expect(clampValue(value, low, high)).toBe(clamped);
});
