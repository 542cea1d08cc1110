import { clamp } from '#basics';
import type { Point } from '../geometry/Point';
import { polygonPoints } from '../geometry/polygonPoints';
import type { DesignNode } from '../nodes/DesignNode';

/** One corner of a polygon or star. */
export interface CornerVertex {
  readonly vertex: Point;
  /** Unit vectors from the corner before to this one, and from this one to the next. */
  readonly incoming: Point;
  readonly outgoing: Point;
  /** The angle between them, 0 to π. */
  readonly turn: number;
  /** As much of the wanted radius as the sides have room for. */
  readonly radius: number;
  /** How far a plain rounding reaches along both sides. */
  readonly extent: number;
}

/** Neighbouring corners share the side between them, so that their roundings never overlap. */
export function analyzeCornerVertices(node: DesignNode): CornerVertex[] {
  const points = polygonPoints(node);
  const at = <Item>(items: readonly Item[], index: number) => items[(index + items.length) % items.length];
  const sides = points.map((point, k) => {
    const next = at(points, k + 1);
    return { x: next.x - point.x, y: next.y - point.y };
  });
  const lengths = sides.map(({ x, y }) => Math.hypot(x, y));
  const directions = sides.map(({ x, y }, k) =>
    lengths[k] ? { x: x / lengths[k], y: y / lengths[k] } : { x: 0, y: 0 },
  );
  const turns = directions.map((outgoing, k) => {
    const incoming = at(directions, k - 1);
    return Math.acos(clamp(incoming.x * outgoing.x + incoming.y * outgoing.y, -1, 1));
  });
  const factors = turns.map((turn) => Math.tan(turn / 2));
  const roomOnSides = lengths.map((length, k) => {
    const shared = factors[k] + at(factors, k + 1);
    return shared ? length / shared : Infinity;
  });
  return points.map((vertex, k) => {
    const radius = Math.min(Math.max(0, node.cornerRadius), at(roomOnSides, k - 1), roomOnSides[k]);
    return {
      vertex,
      incoming: at(directions, k - 1),
      outgoing: directions[k],
      turn: turns[k],
      radius,
      extent: radius * factors[k],
    };
  });
}
