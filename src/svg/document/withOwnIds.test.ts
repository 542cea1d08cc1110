/*
 * Checks that marking ids and taking the marks off undo each other, on a small drawing whose text
 * looks like ids and on a thousand nearly equal ones.
 */
import { expect, test } from 'vitest';
import { plainId, withOwnIds } from './withOwnIds';

const drawing = (color: string) =>
  `<svg><defs><linearGradient id="a"><stop stop-color="${color}"/></linearGradient><linearGradient id="b" xlink:href="#a"/></defs>
  <rect fill="url(#b) #FF0000"/><text fill="#FF0000">id="a" url(#b)</text></svg>`;

test('each of two drawings with the same ids gets its own, what refers to them follows, and all else stays', () => {
  const [red, blue] = ['red', 'blue'].map((color) => withOwnIds(drawing(color)));
  const idOf = (svg: string) => /"a(-of-\w+)"/.exec(svg)?.[1] ?? '';
  expect(idOf(red)).not.toBe(idOf(blue));
  // Four marks make five parts: two ids, one link and one `url(#b)`. The text's look-alikes stay
  // unmarked.
  expect(red.split(idOf(red))).toHaveLength(5);
  expect(red.replaceAll(idOf(red), '')).toBe(drawing('red'));
  expect(withOwnIds(drawing('red'))).toBe(red);
  const names = ['top-of-background', 'map-of-district12'];
  // "district12" has a mark's length, but no letter follows its digits, so it stays.
  expect([`a${idOf(red)}`, 'a-of-k3f9zq1x0p2', 'a-of-picture0-of-picture12', ...names].map(plainId)).toEqual([
    'a',
    'a',
    'a',
    ...names,
  ]);
});

test('every drawing gives back its ids as they were', () => {
  const ids = Array.from({ length: 1000 }, (_, k) => withOwnIds(`<svg id="logo" width="${k}"/>`).split('"')[1]);
  expect(new Set(ids).size).toBe(1000);
  expect(new Set(ids.map(plainId))).toEqual(new Set(['logo']));
});
