/*
 * Combines overlapping rectangles in each of the four ways and compares which columns the result
 * covers.
 */
import { expect, test } from 'vitest';
import { drawPath, loadDrawingLibrary, releasing } from '#platform/drawing';
import { combineAll } from './combineAll';
import type { Combination } from './combinePaths';

const drawing = await loadDrawingLibrary();

test.each<[Combination, number, string]>([
  ['Union', 5, 'KKKKKKK'],
  ['XOR', 5, 'K.KKK.K'],
  ['Difference', 5, 'K......'],
  ['Intersect', 3, '..K....'],
])('%s of many paths, each three wide and one further on', (combination, count, covered) => {
  releasing((own) => {
    const paths = Array.from({ length: count }, (_, k) =>
      own(drawPath(drawing, (path) => path.addRect([10 * k, 0, 10 * k + 30, 10]))),
    );
    const all = combineAll(drawing, paths, combination);
    if (all) own(all);
    // Samples the middle of seven columns. Five paths cover them 1, 2, 3, 3, 3, 2 and 1 times, so
    // XOR keeps the odd ones.
    expect(Array.from({ length: 7 }, (_, k) => (all?.contains(10 * k + 5, 5) ? 'K' : '.')).join('')).toBe(covered);
  });
});
