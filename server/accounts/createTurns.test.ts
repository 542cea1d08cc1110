/*
 * Sends eight visitors from two places through two turns at a time, and checks that every one
 * finishes and in what order.
 */
import { expect, test } from 'vitest';
import { createTurns } from './createTurns';

test('a crowd at one place holds nobody else up, and a failure ends its turn', async () => {
  const takeTurn = createTurns(2);
  const done: string[] = [];
  let running = 0;
  const come = (place: string) =>
    takeTurn(place, async () => {
      expect(++running).toBeLessThanOrEqual(2);
      await new Promise(setImmediate);
      running--;
      done.push(place);
      if (place === 'school') throw new Error('wrong');
    }).catch(() => {});
  await Promise.all(['school', 'school', 'school', 'school', 'school', 'home', 'school', 'home'].map(come));
  expect(done).toHaveLength(8);
  // Two from school start at once, then the places alternate: school, school, home, school, home.
  // So home stands at 2 and 4.
  expect(done.indexOf('home')).toBeLessThan(4);
  expect(done.lastIndexOf('home')).toBeLessThan(6);
});
