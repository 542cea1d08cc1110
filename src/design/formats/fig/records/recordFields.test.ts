import { expect, test } from 'vitest';
import { clampValue, invertObject, isEmptyObject, mapObjectKeys, pickFields } from './recordFields';

test('fields are picked, renamed and turned round', () => {
  const record: { a?: number; b: number; toString?: unknown } = { a: 1, b: 2 };
  expect(pickFields(record, ['a', 'toString'])).toEqual({ a: 1 });
  expect(mapObjectKeys({ a: 1, b: 2 }, (value, key) => `${key}${value}`)).toEqual({ a1: 1, b2: 2 });
  expect(invertObject({ a: 1, b: 2, c: 1 })).toEqual({ 1: 'c', 2: 'b' });
  expect([{}, { a: 1 }, [], null, new Map()].map(isEmptyObject)).toEqual([true, false, false, false, false]);
});

test.each([
  [70, 3, 60, 60],
  [1, 3, 60, 3],
  [10, 5, undefined, 5],
  [4, 5, null, 4],
])('%i between %i and %s is %i', (value, low, high, clamped) => {
  expect(clampValue(value, low, high)).toBe(clamped);
});
