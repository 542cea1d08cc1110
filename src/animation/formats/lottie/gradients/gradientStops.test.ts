import { expect, test } from 'vitest';
import { gradientStops } from './gradientStops';

test.each([3, 800, 1500])('%i stops stay where they are, also the first ones', (count) => {
  const stops = Array.from({ length: count }, (_, k) => ({ offset: k / (count - 1), color: '#ff0000', opacity: 1 }));
  const { p, k } = gradientStops(stops);
  expect(p).toBe(count);
  for (const [place, { offset }] of stops.entries())
    expect(Math.abs(Number(k.k[4 * place]) - offset)).toBeLessThan(0.002);
});
