import type { Point } from '../geometry/Point';
import type { DesignNode } from '../nodes/DesignNode';
import { analyzeCornerVertices, type CornerVertex } from './cornerVertices';

/** A command of SVG path data. */
export type PathCommand =
  | { readonly type: 'M' | 'L'; readonly x: number; readonly y: number }
  | {
      readonly type: 'C';
      readonly x1: number;
      readonly y1: number;
      readonly x2: number;
      readonly y2: number;
      readonly x: number;
      readonly y: number;
    }
  | { readonly type: 'Z' };

/** The closed outline of a polygon or star whose rounded corners ease into its sides by `cornerSmoothing`. */
export function smoothCornerPath(node: DesignNode): PathCommand[] {
  const corners = analyzeCornerVertices(node);
  const smoothing = cornerSmoothingLimit(corners, node.cornerSmoothing);
  const commands: PathCommand[] = [];
  let last: Point | undefined;
  const lineTo = ({ x, y }: Point) => {
    if (last && Math.hypot(x - last.x, y - last.y) <= samePoint) return;
    commands.push({ type: last ? 'L' : 'M', x, y });
    last = { x, y };
  };
  for (const corner of corners) {
    if (!(corner.radius > 0 && corner.turn > 0)) {
      lineTo(corner.vertex);
      continue;
    }
    const { start, curves } = roundedCorner(corner, smoothing);
    lineTo(start);
    for (const [first, second, end] of curves) {
      commands.push({ type: 'C', x1: first.x, y1: first.y, x2: second.x, y2: second.y, x: end.x, y: end.y });
      last = end;
    }
  }
  return [...commands, { type: 'Z' }];
}

const samePoint = 1e-6;

/** All corners are smoothed alike, as far as the one with the least room allows. */
function cornerSmoothingLimit(corners: readonly CornerVertex[], wanted: number): number {
  let smoothing = Math.min(1, wanted);
  for (const [k, { vertex, extent }] of corners.entries()) {
    if (!(extent > 0)) continue;
    for (const neighbour of [corners.at(k - 1), corners[(k + 1) % corners.length]]) {
      if (!neighbour) continue;
      const side = Math.hypot(neighbour.vertex.x - vertex.x, neighbour.vertex.y - vertex.y);
      // Each of the two has a part of their side in proportion to its extent.
      smoothing = Math.min(smoothing, side / (extent + neighbour.extent) - 1);
    }
  }
  // Where two corners share all of a side, rounding leaves a trace that would draw curves without any length.
  return smoothing > 1e-9 ? smoothing : 0;
}

type Curve = readonly [first: Point, second: Point, end: Point];

/** An arc between two curves that lead from the sides into it; only the arc without smoothing. */
function roundedCorner(
  { vertex, incoming, outgoing, turn, radius, extent }: CornerVertex,
  smoothing: number,
): { start: Point; curves: Curve[] } {
  const reach = (1 + smoothing) * extent;
  // The part of the turn that each of the two curves takes.
  const easing = (turn * smoothing) / 2;
  const tangent = radius * Math.tan(easing / 2);
  const along = tangent * Math.cos(easing);
  const across = tangent * Math.sin(easing);
  const handle = (reach - (extent - radius * Math.sin(easing) - across) - along - across) / 3;

  const start = moved(vertex, incoming, -reach);
  const end = moved(vertex, outgoing, reach);
  const inNormal = normalTowards(incoming, outgoing);
  const outNormal = normalTowards(outgoing, { x: -incoming.x, y: -incoming.y });
  const arcStart = moved(moved(start, incoming, 3 * handle + along), inNormal, across);
  const arcEnd = moved(moved(end, outgoing, -3 * handle - along), outNormal, across);
  const curves: Curve[] = [];
  if (easing > 0) curves.push([moved(start, incoming, 2 * handle), moved(start, incoming, 3 * handle), arcStart]);
  const arc = turn - 2 * easing;
  if (arc > 0) {
    const length = (4 / 3) * Math.tan(arc / 4) * radius;
    const intoArc = turnedTowards(incoming, inNormal, easing);
    const outOfArc = turnedTowards(outgoing, { x: -outNormal.x, y: -outNormal.y }, easing);
    curves.push([moved(arcStart, intoArc, length), moved(arcEnd, outOfArc, -length), arcEnd]);
  }
  if (easing > 0) curves.push([moved(end, outgoing, -3 * handle), moved(end, outgoing, -2 * handle), end]);
  return { start, curves };
}

function moved({ x, y }: Point, direction: Point, distance: number): Point {
  return { x: x + direction.x * distance, y: y + direction.y * distance };
}

function normalTowards({ x, y }: Point, target: Point): Point {
  return -y * target.x + x * target.y < 0 ? { x: y, y: -x } : { x: -y, y: x };
}

function turnedTowards(direction: Point, normal: Point, angle: number): Point {
  return moved({ x: direction.x * Math.cos(angle), y: direction.y * Math.cos(angle) }, normal, Math.sin(angle));
}
