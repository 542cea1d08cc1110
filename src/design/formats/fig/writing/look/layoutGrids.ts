/*
 * Translates layout grids and guides into their file records, filling in a default for what a grid
 * leaves unsaid.
 */
import type { Guide, LayoutGrid } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** What files write for "as many as fit". */
const anyNumber = 0x7fffffff;

export function layoutGridToFig(grid: LayoutGrid): Fig.LayoutGrid {
  const { pattern, axis, visible = true, offset = 0, gutterSize = 0, color = { r: 1, g: 0, b: 0, a: 0.1 } } = grid;
  // The pattern decides first, and the axis counts only when the pattern is neither ROWS nor
  // COLUMNS.
  const isRows = pattern === 'ROWS' || (pattern !== 'COLUMNS' && axis === 'Y');
  // Null is a value of its own here and doesn't fall back to numSections. A count of null or
  // Infinity ends as 2147483647, an undefined one as 1.
  const count = grid.count === undefined ? grid.numSections : grid.count;
  return {
    type: grid.type ?? grid.alignment ?? 'STRETCH',
    axis: isRows ? 'Y' : 'X',
    visible,
    numSections: count === undefined ? 1 : Math.min(count ?? anyNumber, anyNumber),
    offset,
    sectionSize: grid.sectionSize ?? (pattern === 'GRID' ? 10 : 0),
    gutterSize,
    color,
    pattern: pattern === 'GRID' ? 'GRID' : 'STRIPES',
  };
}

export function guidesToFig(guides: readonly Guide[]): Fig.Guide[] {
  return guides.map(({ axis, position, figGuid }) => ({
    axis: axis === 'x' ? 'X' : 'Y',
    offset: position,
    ...(figGuid && { guid: figGuid }),
  }));
}
