import type { CanvasKit, Path, PathBuilder } from 'canvaskit-wasm';
import { clamp } from '#basics';
import { cornerRadii, type DesignNode } from '#design/scene';
import { drawPath } from '#platform/drawing';
import { boxOf } from './roundedRects';

/** The grown box with corners that ease into their arcs. The caller frees it. */
export function smoothedRectPath(drawing: CanvasKit, node: DesignNode, spread = 0): Path {
  const [left, top, right, bottom] = boxOf(node, spread);
  const [width, height] = [right - left, bottom - top];
  return drawPath(drawing, (path) => {
    if (width <= 0 || height <= 0) {
      path.addRect([left, top, Math.max(left, right), Math.max(top, bottom)]);
      return;
    }
    const smoothing = clamp(node.cornerSmoothing, 0, 1);
    const corners = cornerBudgets(cornerRadii(node), width, height, spread).map((corner) =>
      smoothedCornerParams(corner, smoothing),
    );
    if (corners.every(({ radius }) => radius === 0)) {
      path.addRect([left, top, right, bottom]);
      return;
    }
    const [topLeft, topRight, bottomRight, bottomLeft] = corners;
    path.moveTo(right - topRight.p, top);
    // Each corner's sides as unit vectors: where the outline comes from, and where it goes on.
    addCorner(path, topRight, [right, top], [1, 0], [0, 1]);
    path.lineTo(right, bottom - bottomRight.p);
    addCorner(path, bottomRight, [right, bottom], [0, 1], [-1, 0]);
    path.lineTo(left + bottomLeft.p, bottom);
    addCorner(path, bottomLeft, [left, bottom], [-1, 0], [0, -1]);
    path.lineTo(left, top + topLeft.p);
    addCorner(path, topLeft, [left, top], [0, -1], [1, 0]);
    path.close();
  });
}

interface Corner {
  readonly radius: number;
  /** How much of both sides it may take. */
  readonly budget: number;
}

/** Corners that meet on a side share it: the largest takes first. */
export function cornerBudgets(
  radii: readonly [number, number, number, number],
  width: number,
  height: number,
  spread: number,
): Corner[] {
  const wanted = radii.map((radius) => Math.max(0, radius + spread));
  const half = Math.min(width, height) / 2;
  if (wanted.every((radius) => radius === wanted[0])) {
    return wanted.map((radius) => ({ radius: Math.min(radius, half), budget: half }));
  }
  const budgets: (number | undefined)[] = [];
  const largestFirst = [0, 1, 2, 3].sort((a, b) => wanted[b] - wanted[a]);
  for (const corner of largestFirst) {
    const alongWidth = corner % 2 ? corner - 1 : corner + 1;
    const offers = [
      [alongWidth, width],
      [3 - corner, height],
    ].map(([neighbour, side]) => {
      const taken = budgets[neighbour];
      if (!wanted[corner] && !wanted[neighbour]) return 0;
      if (taken !== undefined) return side - taken;
      return (side * wanted[corner]) / (wanted[corner] + wanted[neighbour]);
    });
    const budget = Math.min(...offers);
    budgets[corner] = budget;
    wanted[corner] = Math.min(wanted[corner], budget);
  }
  return wanted.map((radius, corner) => ({ radius, budget: budgets[corner] ?? 0 }));
}

/** Lengths along the sides: `a`, `b` and `c` of the curve into the arc, which ends `d` off the side, and `p` of the whole corner. */
interface SmoothedCorner {
  readonly a: number;
  readonly b: number;
  readonly c: number;
  readonly d: number;
  readonly p: number;
  readonly radius: number;
}

export function smoothedCornerParams({ radius, budget }: Corner, wanted: number): SmoothedCorner {
  const smoothing = radius > 0 ? Math.min(wanted, budget / radius - 1) : wanted;
  const p = radius > 0 ? Math.min((1 + wanted) * radius, budget) : 0;
  const arc = (Math.PI / 2) * (1 - smoothing);
  const arcSection = Math.sin(arc / 2) * radius * Math.SQRT2;
  const tangent = radius * Math.tan((Math.PI / 2 - arc) / 4);
  const easing = (Math.PI / 4) * smoothing;
  const c = tangent * Math.cos(easing);
  const d = c * Math.tan(easing);
  const b = (p - arcSection - c - d) / 3;
  return { a: 2 * b, b, c, d, p, radius };
}

type Vector = readonly [number, number];

function addCorner(path: PathBuilder, corner: SmoothedCorner, [x, y]: Vector, along: Vector, onwards: Vector): void {
  const { a, b, c, d, p, radius } = corner;
  if (!radius) {
    path.lineTo(x, y);
    return;
  }
  /** `before` the corner on the first side, and `after` it on the second. */
  const at = (before: number, after: number): [number, number] => [
    x - along[0] * before + onwards[0] * after,
    y - along[1] * before + onwards[1] * after,
  ];
  path.cubicTo(...at(p - a, 0), ...at(p - a - b, 0), ...at(p - a - b - c, d));
  path.arcToRotated(radius, radius, 0, true, false, ...at(d, p - a - b - c));
  path.cubicTo(...at(0, p - a - b), ...at(0, p - a), ...at(0, p));
}
