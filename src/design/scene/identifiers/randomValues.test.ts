/*
 * Checks the length, range and refusals of the random helpers, and that identifiers share one
 * studio number while counting up.
 */
import { expect, test } from 'vitest';
import { defaultIdGenerator } from './defaultIdGenerator';
import { randomBelow, randomHex } from './randomValues';

test('random texts and numbers have the asked length and range', () => {
  expect(randomHex(8)).toMatch(/^[\da-f]{16}$/);
  expect(randomHex(0)).toBe('');
  // With 200 draws from three values, missing one is practically impossible.
  expect(new Set(Array.from({ length: 200 }, () => randomBelow(3)))).toEqual(new Set([0, 1, 2]));
  expect(() => randomHex(2.5)).toThrow(new RangeError('bytes must be a non-negative integer'));
  expect(() => randomBelow(0)).toThrow(new RangeError('length must be a positive integer'));
});

test('identifiers count on within one running studio', () => {
  const [[instance, first], [other, second]] = [defaultIdGenerator(), defaultIdGenerator()].map((id) =>
    id.split(':').map(Number),
  );
  // Compared with each other, as the studio number is random.
  expect([instance, second]).toEqual([other, first + 1]);
  expect(instance).toBeGreaterThanOrEqual(2);
});
