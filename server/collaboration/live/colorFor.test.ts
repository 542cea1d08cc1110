/*
 * Lets 28 people enter one after another, the first with three windows, and checks how colorFor
 * spreads its colours among them.
 */
import { expect, test } from 'vitest';
import type { Connection } from './Connection';
import { colorFor } from './colorFor';

test('a class has as many colours as there are, each about as often, and the windows of one person have the same', () => {
  const connections: Connection[] = [];
  const enter = (id: string) => {
    const color = colorFor(id, connections);
    connections.push({ user: { id }, color } as Connection);
    return color;
  };
  const first = enter('0');
  expect([enter('0'), enter('0')]).toEqual([first, first]);
  for (let k = 1; k < 28; k++) enter(`${k}`);
  // Keyed by person, so the three windows of the first one count once.
  const people = new Map(connections.map(({ user, color }) => [user.id, color]));
  const colors = [...people.values()];
  const counts = [...new Set(colors)].map((color) => colors.filter((each) => each === color).length);
  // Twelve colours for 28 people: eight are used twice and four three times, 16 + 12 = 28.
  expect(counts.sort()).toEqual([2, 2, 2, 2, 2, 2, 2, 2, 3, 3, 3, 3]);
});
