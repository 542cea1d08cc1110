import { clamp } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import { cornerRadii, hasCornerRadius } from './cornerRadius';
import type { PathCommand } from './smoothCornerPath';

/** Whether the round corners of a box ease into its sides. */
export function usesSmoothCorners(node: DesignNode): boolean {
  return node.cornerSmoothing > 0 && hasCornerRadius(node);
}

/** The closed outline of a box, grown by `spread` on every side, whose corners ease into their arcs. */
export function smoothBoxPath(node: DesignNode, spread = 0): PathCommand[] {
  const [left, top] = [-spread, -spread];
  const [width, height] = [node.width, node.height].map((side) => Math.max(0, side + 2 * spread));
  const [right, bottom] = [left + width, top + height];
  const smoothing = clamp(node.cornerSmoothing, 0, 1);
  const [topLeft, topRight, bottomRight, bottomLeft] = cornerBudgets(cornerRadii(node), width, height, spread).map(
    (corner) => smoothedCorner(corner, smoothing),
  );
  // Each corner's sides as unit vectors: where the outline comes from, and where it goes on.
  return [
    { type: 'M', x: left + topLeft.p, y: top },
    ...cornerCommands(topRight, [right, top], [1, 0], [0, 1]),
    ...cornerCommands(bottomRight, [right, bottom], [0, 1], [-1, 0]),
    ...cornerCommands(bottomLeft, [left, bottom], [-1, 0], [0, -1]),
    ...cornerCommands(topLeft, [left, top], [0, -1], [1, 0]),
    { type: 'Z' },
  ];
}

interface Corner {
  readonly radius: number;
  /** How much of both sides it may take. */
  readonly budget: number;
}

/** Corners that meet on a side share it: the largest takes first. */
function cornerBudgets(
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
  /** The turns that each of the two curves and the arc between them take. */
  readonly easing: number;
  readonly arc: number;
}

function smoothedCorner({ radius, budget }: Corner, wanted: number): SmoothedCorner {
  const smoothing = radius > 0 ? Math.min(wanted, budget / radius - 1) : wanted;
  const p = radius > 0 ? Math.min((1 + wanted) * radius, budget) : 0;
  const arc = (Math.PI / 2) * (1 - smoothing);
  const arcSection = Math.sin(arc / 2) * radius * Math.SQRT2;
  const tangent = radius * Math.tan((Math.PI / 2 - arc) / 4);
  const easing = (Math.PI / 4) * smoothing;
  const c = tangent * Math.cos(easing);
  const d = c * Math.tan(easing);
  const b = (p - arcSection - c - d) / 3;
  return { a: 2 * b, b, c, d, p, radius, easing, arc };
}

type Vector = readonly [number, number];

function cornerCommands(corner: SmoothedCorner, [x, y]: Vector, along: Vector, onwards: Vector): PathCommand[] {
  const { a, b, c, d, p, radius, easing, arc } = corner;
  if (!radius) return [{ type: 'L', x, y }];
  /** `before` the corner on the first side, and `after` it on the second. */
  const at = (before: number, after: number): Vector => [
    x - along[0] * before + onwards[0] * after,
    y - along[1] * before + onwards[1] * after,
  ];
  const curve = ([x1, y1]: Vector, [x2, y2]: Vector, [endX, endY]: Vector) =>
    ({ type: 'C', x1, y1, x2, y2, x: endX, y: endY }) as const;
  const inner = p - a - b - c;
  const reach = (4 / 3) * Math.tan(arc / 4) * radius;
  const [sideways, forwards] = [reach * Math.sin(easing), reach * Math.cos(easing)];
  const [startX, startY] = at(p, 0);
  return [
    { type: 'L', x: startX, y: startY },
    ...(easing > 0 ? [curve(at(p - a, 0), at(p - a - b, 0), at(inner, d))] : []),
    ...(arc > 0 ? [curve(at(inner - forwards, d + sideways), at(d + sideways, inner - forwards), at(d, inner))] : []),
    ...(easing > 0 ? [curve(at(0, p - a - b), at(0, p - a), at(0, p))] : []),
  ];
}
