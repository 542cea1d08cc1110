/*
 * Checks the pure helpers behind the panel's texts and comment anchors with plain values, so no
 * panel or session has to be set up.
 */
import { expect, test } from 'vitest';
import { commentAnchor } from './comments/commentAnchor';
import { formatTickTime } from './formatTickTime';
import { participantInitials } from './people/participantName';

// The second row is 59.9997 seconds: rounded to 60000 milliseconds first, it becomes a full minute
// instead of "00:60.000".
test.each([
  [65_250_000, 1_000_000, '01:05.250'],
  [59_999_700, 1_000_000, '01:00.000'],
  [-5, 1_000_000, '00:00.000'],
  [90, 60, '00:01.500'],
])('%i ticks at %i a second read as %s', (ticks, perSecond, text) => {
  expect(formatTickTime(ticks, perSecond)).toBe(text);
});

// "𝒜" takes two UTF-16 units, so cutting the name by units would break it in half.
test.each([
  ['@anna мария ветрова', 'AМ'],
  ['𝒜да', '𝒜'],
  ['', ''],
])('the initials of "%s"', (name, initials) => {
  expect(participantInitials(name)).toBe(initials);
});

test('a comment’s interval may end where it begins, but not before', () => {
  const place = { compositionId: null, time: 1, fps: 30, layerId: 'l', keyframeId: 'k' };
  const anchor = (end: string, onLayer = true) => commentAnchor(place, { onLayer, onKey: true, end });
  expect(anchor('0.9')).toBeUndefined();
  expect(anchor('1')).toEqual({ compositionId: null, timeTick: 30e6, endTick: 30e6, layerId: 'l', keyframeId: 'k' });
  expect(anchor('', false)).toEqual({ compositionId: null, timeTick: 30e6 });
});
