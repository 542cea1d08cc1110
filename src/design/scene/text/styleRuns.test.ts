/*
 * Checks how style runs follow edits of a text, and how toggling treats a selection of mixed
 * styles. The helpers keep the tables short: `run` takes a start and an end, and `rangesOf` prints
 * results in the same form.
 */
import { expect, test } from 'vitest';
import type { StyleRun } from './StyleRun';
import {
  insertIntoStyleRuns,
  removeFromStyleRuns,
  toggleBoldRuns,
  toggleDecorationRuns,
  toggleItalicRuns,
} from './styleRuns';

test.each([
  ['in front of a run', 2, '5-8 9-11'],
  ['inside a run', 3, '2-8 9-11'],
  ['behind a run', 5, '2-5 9-11'],
])('three characters written %s', (_, offset, ranges) => {
  // Offset 5 is the end of the first run, which therefore doesn't grow: 2-5 stays and 6-8 moves to
  // 9-11.
  expect(rangesOf(insertIntoStyleRuns([run(2, 5), run(6, 8)], offset, 3))).toBe(ranges);
});

test.each([
  ['around a run', 1, 5, '1-3'],
  ['from inside a run to inside the next', 3, 4, '2-3 3-4'],
  ['in front of both', 0, 2, '0-3 4-6'],
  ['behind both', 8, 2, '2-5 6-8'],
])('characters removed %s', (_, start, length, ranges) => {
  // Removing 3 to 7 leaves 2-3 and 3-4, which touch but aren't joined.
  expect(rangesOf(removeFromStyleRuns([run(2, 5), run(6, 8)], start, length))).toBe(ranges);
});

test('a style is for all characters of a selection, or for none', () => {
  const mixed: StyleRun[] = [{ start: 1, length: 2, style: { fontWeight: 800, fontSize: 20 } }];
  // Characters 0 and 3 count with the node's 400, so all turn bold, and 800 becomes 700 as well.
  const bold = toggleBoldRuns(mixed, 0, 4, 400, 9);
  expect(bold).toEqual({
    newWeight: 700,
    runs: [
      { start: 0, length: 1, style: { fontWeight: 700 } },
      { start: 1, length: 2, style: { fontWeight: 700, fontSize: 20 } },
      { start: 3, length: 1, style: { fontWeight: 700 } },
    ],
  });
  // The node is regular, so the weight is dropped instead of set to 400, and plain characters lose
  // their runs.
  expect(toggleBoldRuns(bold.runs, 0, 4, 400, 9)).toEqual({
    newWeight: 400,
    runs: [{ start: 1, length: 2, style: { fontSize: 20 } }],
  });
  // The end of 99 reaches past the four characters and is cut there.
  expect(toggleItalicRuns(mixed, 2, 99, false, 4).runs.map(({ style }) => style.italic)).toEqual([
    undefined,
    true,
    true,
  ]);
  expect(toggleDecorationRuns([], 0, 2, 'UNDERLINE', 'STRIKETHROUGH', 2)).toEqual({
    newDeco: 'UNDERLINE',
    runs: [{ start: 0, length: 2, style: { textDecoration: 'UNDERLINE' } }],
  });
});

test('a part of a bold text can be regular', () => {
  const regular = toggleBoldRuns([], 1, 3, 700, 5);
  // The node itself is bold, so regular characters need a weight of their own.
  expect(regular).toEqual({ newWeight: 400, runs: [{ start: 1, length: 2, style: { fontWeight: 400 } }] });
  expect(toggleBoldRuns(regular.runs, 0, 5, 700, 5).newWeight).toBe(700);
});

function run(start: number, end: number): StyleRun {
  return { start, length: end - start, style: { italic: true } };
}

function rangesOf(runs: readonly StyleRun[]): string {
  return runs.map(({ start, length }) => `${start}-${start + length}`).join(' ');
}
