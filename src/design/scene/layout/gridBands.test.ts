/*
 * These tests run layout grids through the band, count and line functions and compare the results
 * with positions worked out by hand. The table covers alignment and counts, and the last test
 * covers lines and the upper limit.
 */
import { expect, test } from 'vitest';
import { layoutGridColumns, layoutGridCount, layoutGridLines } from './gridBands';
import type { LayoutGrid } from './LayoutGrid';

// In the first row, two gaps of 20 and an offset of 10 at both ends leave 300 - 40 - 20 = 240, so
// each column is 80 wide. At the end, 200 - 80 - 5 puts the first column at 115.
test.each<[string, number, LayoutGrid, string]>([
  ['stretched columns', 300, { count: 3, alignment: 'STRETCH', offset: 10, gutterSize: 20 }, 'x 10-90 110-190 210-290'],
  ['as many as fit', 200, { numSections: null, sectionSize: 50, gutterSize: 10 }, 'x 0-50 60-110 120-170'],
  ['as many as a file means to fit', 100, { count: 2 ** 31 - 1, sectionSize: 40, offset: 15 }, 'x 15-55 55-95'],
  ['in the middle', 200, { count: 2, type: 'CENTER', sectionSize: 40, gutterSize: 20 }, 'x 50-90 110-150'],
  ['at the end', 200, { count: 2, type: 'MIN', alignment: 'MAX', sectionSize: 40, offset: 5 }, 'x 115-155 155-195'],
  ['rows', 200, { axis: 'Y', sectionSize: 40 }, 'y 0-40'],
  ['hidden', 200, { visible: false, sectionSize: 40 }, ''],
  ['without a size', 200, { count: 3 }, ''],
  ['with a count that is no number', 200, { count: Number.NaN, sectionSize: 40 }, ''],
  ['stretched over nothing', 200, { count: null, alignment: 'STRETCH' }, ''],
])('a layout grid %s', (_, side, grid, bands) => {
  const found = layoutGridColumns({ width: side, height: side }, grid);
  // The set reduces the axes to one prefix, and a grid without bands gives an empty text.
  expect(
    [...new Set(found.map(({ axis }) => axis)), ...found.map(({ start, end }) => `${start}-${end}`)].join(' '),
  ).toBe(bands);
});

test('squares have lines up to the frame, and no grid has too many', () => {
  const lines = layoutGridLines({ width: 25, height: 15 }, { pattern: 'GRID', sectionSize: 10 });
  expect(lines.map(({ axis, position }) => axis + position)).toEqual(['x0', 'x10', 'x20', 'y0', 'y10']);
  expect(
    layoutGridLines({ width: 100, height: 100 }, { count: 1, sectionSize: 30 }).map(({ position }) => position),
  ).toEqual([0, 30]);
  // The 10,000 limit holds per axis: x reaches it, and the zero height still adds its line at 0.
  expect(layoutGridLines({ width: 1e9, height: 0 }, { pattern: 'GRID', sectionSize: 1 })).toHaveLength(10_001);
  expect(layoutGridCount(100, { count: 20_000 })).toBe(10_000);
});
