import { clamp } from '#basics';
import type { Size } from '../geometry/Rect';
import type { LayoutGrid } from './LayoutGrid';

/** A column (along x) or a row (along y) of a layout grid, in the frame's own coordinates. */
export interface GridBand {
  readonly axis: 'x' | 'y';
  readonly start: number;
  readonly end: number;
}

/** A line at one x, or at one y. */
export interface GridLine {
  readonly axis: 'x' | 'y';
  readonly position: number;
}

/** The columns or rows; none of a hidden grid or one of squares. */
export function layoutGridColumns(frame: Size, grid: LayoutGrid): GridBand[] {
  if (grid.visible === false || grid.pattern === 'GRID') return [];
  const axis = grid.pattern === 'ROWS' || grid.axis === 'Y' ? 'y' : 'x';
  const side = axis === 'x' ? frame.width : frame.height;
  const { offset = 0, gutterSize = 0, sectionSize = 0 } = grid;
  const alignment = alignmentOf(grid);
  const count = layoutGridCount(side, grid);
  const gaps = Math.max(0, count - 1) * gutterSize;
  const section = alignment === 'STRETCH' ? (side - 2 * offset - gaps) / count : sectionSize;
  if (!(count > 0 && section > 0)) return [];
  const total = count * section + gaps;
  const first =
    alignment === 'CENTER' ? (side - total) / 2 + offset : alignment === 'MAX' ? side - total - offset : offset;
  return Array.from({ length: count }, (_, k) => {
    const start = first + k * (section + gutterSize);
    return { axis, start, end: start + section };
  });
}

/** How many columns or rows a side has. */
export function layoutGridCount(side: number, grid: LayoutGrid): number {
  const { count = grid.numSections, sectionSize = 0, gutterSize = 0, offset = 0 } = grid;
  if (count === undefined) return 1;
  if (count !== null && !(count >= asManyAsFit)) return clampCount(Math.trunc(count));
  const alignment = alignmentOf(grid);
  if (alignment === 'STRETCH' || sectionSize <= 0) return 0;
  const start = alignment === 'CENTER' ? 0 : offset;
  return clampCount(Math.floor((side - start + gutterSize) / (sectionSize + gutterSize)));
}

/** Where the grid's lines lie: around its columns or rows, or between its squares. */
export function layoutGridLines(frame: Size, grid: LayoutGrid): GridLine[] {
  if (grid.pattern !== 'GRID') {
    return layoutGridColumns(frame, grid).flatMap(({ axis, start, end }) => [
      { axis, position: start },
      { axis, position: end },
    ]);
  }
  if (grid.visible === false) return [];
  return [...squareLines('x', frame.width, grid), ...squareLines('y', frame.height, grid)];
}

/** Design files say so by this number, too. */
const asManyAsFit = 2 ** 31 - 1;
const mostLines = 10_000;

function squareLines(axis: 'x' | 'y', side: number, { offset = 0, sectionSize = 0 }: LayoutGrid): GridLine[] {
  if (!(sectionSize > 0)) return [];
  const count = clampCount(Math.floor((side - offset) / sectionSize) + 1);
  return Array.from({ length: count }, (_, k) => ({ axis, position: offset + k * sectionSize }));
}

function alignmentOf({ alignment, type }: LayoutGrid): string {
  return alignment ?? type ?? 'MIN';
}

function clampCount(count: number): number {
  return clamp(count, 0, mostLines) || 0;
}
