import { rectToBounds } from '../geometry/boxes';
import type { Bounds, Rect } from '../geometry/Rect';

/** A line that shows what a box aligns with: at one x from top to bottom, or at one y from left to right. */
export interface SnapLine {
  readonly kind: string;
  readonly axis: 'x' | 'y';
  readonly position: number;
  readonly from: number;
  readonly to: number;
}

/**
 * What moves the box so that an edge or its middle meets one of another object, closer than the threshold. An axis without a line has found
 * nothing to align with. All boxes are those on the canvas.
 */
export function snapToObjects(
  excludedIds: ReadonlySet<string>,
  box: Rect,
  candidates: readonly (Rect & { readonly id: string })[],
  threshold: number,
): { dx: number; dy: number; guides: SnapLine[] } {
  const others = candidates.filter(({ id }) => !excludedIds.has(id)).map(rectToBounds);
  const dx = nearestOffset('x', rectToBounds(box), others, threshold);
  const dy = nearestOffset('y', rectToBounds(box), others, threshold);
  const snapped = rectToBounds({ ...box, x: box.x + (dx ?? 0), y: box.y + (dy ?? 0) });
  return {
    dx: dx ?? 0,
    dy: dy ?? 0,
    guides: [
      ...(dx === undefined ? [] : alignedLines('x', snapped, others)),
      ...(dy === undefined ? [] : alignedLines('y', snapped, others)),
    ],
  };
}

function nearestOffset(axis: 'x' | 'y', box: Bounds, others: readonly Bounds[], threshold: number): number | undefined {
  let nearest: number | undefined;
  let reach = threshold;
  for (const other of others) {
    for (const target of placesOf(axis, other)) {
      for (const place of placesOf(axis, box)) {
        const offset = target - place;
        if (Math.abs(offset) >= reach) continue;
        nearest = offset;
        reach = Math.abs(offset);
      }
    }
  }
  return nearest;
}

/** One line for each place where the box now meets others, from the first of them to the last. */
function alignedLines(axis: 'x' | 'y', box: Bounds, others: readonly Bounds[]): SnapLine[] {
  const lines: SnapLine[] = [];
  for (const position of new Set(placesOf(axis, box))) {
    const met = others.filter((other) => placesOf(axis, other).some((place) => Math.abs(place - position) < samePlace));
    if (!met.length) continue;
    const extents = [box, ...met].map((each) => (axis === 'x' ? [each.minY, each.maxY] : [each.minX, each.maxX]));
    const from = Math.min(...extents.map(([start]) => start));
    const to = Math.max(...extents.map(([, end]) => end));
    lines.push({ kind: 'object', axis, position, from, to });
  }
  return lines;
}

const samePlace = 1e-6;

function placesOf(axis: 'x' | 'y', { minX, minY, maxX, maxY }: Bounds): [start: number, middle: number, end: number] {
  return axis === 'x' ? [minX, (minX + maxX) / 2, maxX] : [minY, (minY + maxY) / 2, maxY];
}
