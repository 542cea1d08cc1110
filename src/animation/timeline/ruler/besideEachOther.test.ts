/*
 * Checks who shares a group on the ruler and in what order, and how a long name is cut.
 */
import { expect, test } from 'vitest';
import { besideEachOther, shortName } from './besideEachOther';

const at = (name: string, frame: number) => ({
  id: name,
  userId: name,
  name,
  color: 'red',
  compositionId: null,
  selectedLayerId: null,
  frame,
});

test.each([
  ['at the same moment', [0, 0, 0], ['Ada Eve Max']],
  ['close to each other, in the order of their places', [20, 10, 0], ['Max Eve Ada']],
  ['some of them far away', [0, 500, 10], ['Ada Max', 'Eve']],
  ['all far from each other', [0, 100, 200], ['Ada', 'Eve', 'Max']],
])('people %s', (_, [ada, eve, max], groups) => {
  // At one pixel per frame a name of three letters takes 16 + 3 × 7 = 37 pixels, so 10 joins 0 and
  // 100 doesn't.
  const people = [at('Ada', ada), at('Eve', eve), at('Max', max)];
  expect(besideEachOther(people, 1).map((group) => group.map(({ name }) => name).join(' '))).toEqual(groups);
});

test('a short name ends between two characters', () => {
  // The emoji is two code units long, and a plain cut at ten would halve it.
  expect(shortName('Анастасия😀')).toBe('Анастасия');
});
