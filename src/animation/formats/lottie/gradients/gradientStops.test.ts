/*
 * Checks the written list of stops by its numbers: that offsets hardly move when stops are
 * crowded, and that writing what was read back adds no stops.
 */
import { expect, test } from 'vitest';
import { colorToHex } from '#basics';
import { gradientStops } from './gradientStops';

// With 1500 stops, a fixed gap of 0.0011 would need 1.65 in all, more than the whole gradient, so
// the gap has to shrink. Equal colours keep steps in between out of the count.
test.each([3, 800, 1500])('%i stops stay where they are, also the first ones', (count) => {
  const stops = Array.from({ length: count }, (_, k) => ({ offset: k / (count - 1), color: '#ff0000', opacity: 1 }));
  const { p, k } = gradientStops(stops);
  expect(p).toBe(count);
  for (const [place, { offset }] of stops.entries())
    expect(Math.abs(Number(k.k[4 * place]) - offset)).toBeLessThan(0.002);
});

test('a colour that fades into another one gets stops on the way, and no more of them in the next file', () => {
  const written = gradientStops([
    { offset: 0, color: '#ff2000', opacity: 1 },
    { offset: 1, color: '#0040ff', opacity: 0 },
  ]);
  // Four numbers for each stop come first, then pairs of offset and opacity, hence the start at 4
  // × p.
  const data = written.k.k as number[];
  const read = Array.from({ length: written.p }, (_, k) => {
    const [offset, ...rgb] = data.slice(4 * k, 4 * k + 4);
    return { offset, color: colorToHex(rgb), opacity: data[4 * written.p + 2 * k + 1] };
  });
  expect(read.length).toBeGreaterThan(2);
  expect(gradientStops(read).p).toBe(read.length);
});
