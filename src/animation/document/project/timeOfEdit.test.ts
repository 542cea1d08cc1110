/*
 * Holds the clock at noon and compares `timeOfEdit` with exact strings, for stored times before,
 * at and after that noon, at the upper limit, and unreadable.
 */
import { expect, test, vi } from 'vitest';
import { timeOfEdit } from './timeOfEdit';

test.each([
  ['a moment ago', '2026-05-01T11:59:59.000Z', '2026-05-01T12:00:00.000Z'],
  ['in this millisecond', '2026-05-01T12:00:00.000Z', '2026-05-01T12:00:00.001Z'],
  ['by a clock ten minutes ahead', '2026-05-01T12:10:00.000Z', '2026-05-01T12:10:00.001Z'],
  ['at the end of all times', '9999-12-31T23:59:59.999Z', '2026-05-01T12:00:00.000Z'],
  ['at no time that can be read', 'yesterday', '2026-05-01T12:00:00.000Z'],
])('an edit of what was made %s is later, and its time can be sorted', (_, updatedAt, time) => {
  // With `Date` frozen, "now" has one exact value to compare with.
  vi.useFakeTimers({ now: Date.parse('2026-05-01T12:00:00.000Z'), toFake: ['Date'] });
  expect(timeOfEdit({ updatedAt })).toBe(time);
  vi.useRealTimers();
});
