/*
 * Checks the slider's geometry as plain numbers and style strings, without rendering anything.
 */
import { expect, test } from 'vitest';
import { jellyStyles, pulledPosition, thumbPosition } from './jellyShape';

// On a width of 200 the thumb's centre runs from 12 to 188. Beyond that, 100 pixels of pull yield
// 13.56, and no pull yields more than 18.
test.each([
  ['along the rail it stays under the pointer', 90, 90],
  ['past the right end it lags', 188 + 100, 188 + 13.56],
  ['far past the left end it stops', -100_000, 12 - 18],
])('a pulled thumb: %s', (_, x, place) => expect(pulledPosition(x, 200)).toBeCloseTo(place, 1));

test('the thumb keeps clear of both ends, even on a rail that has no room', () => {
  expect([0, 0.5, 1].map((share) => thumbPosition(share, 200))).toEqual([12, 100, 188]);
  expect(thumbPosition(1, 10)).toBe(12);
});

test('a fast thumb is long and flat, its bubble leans and shows the value only when it is up', () => {
  // Stretch would be 1 + 1200 / 2400 = 1.5 but is held at 1.4; the lean of -100 * 0.9 is held at
  // -28.
  const pose = { x: 100, speed: 1200, size: 1, bubbleX: 0, bubbleY: -16, bubbleScale: 1 };
  const { thumb, bubble, text } = jellyStyles(pose, 200);
  expect(thumb.transform).toBe('translate(86px, 8px) scale(1.4, 0.7142857142857143)');
  expect(bubble.transform).toBe('translate(-18px, -34px) rotate(-28deg) scale(1)');
  expect(text.opacity).toBe('1');
  expect(jellyStyles({ ...pose, bubbleScale: 0.5 }, 200).text.opacity).toBe('0');
});
