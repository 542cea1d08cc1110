import type { Point } from '../geometry/Point';
import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';
import type { SegmentChain } from './segmentChains';
import { hasLength } from './segmentEnds';

/**
 * The lines along which the strokes of a network run, each segment in one of them. They end where the network does. Where more than two
 * segments meet, the two with the widest angle between them go on in one another, which makes the outer corner whole; the others end
 * below them. A segment without any length is no line, and no corner lies over it.
 */
export function strokeLines({ vertices, segments }: VectorNetwork): SegmentChain[] {
  const next = successors({ vertices, segments });
  const isWalked = Uint8Array.from(segments, (segment) => Number(!hasLength(vertices, segment)));
  const walk = (first: number): SegmentChain[] => {
    if (isWalked[first >> 1]) return [];
    const line: number[] = [];
    let side = first;
    while (side >= 0 && !isWalked[side >> 1]) {
      isWalked[side >> 1] = 1;
      line.push(side >> 1);
      side = next[side ^ 1];
    }
    return [{ start: vertexAt(segments, first), segments: line, closed: side === first }];
  };
  const sides = [...next.keys()];
  return [...sides.filter((side) => next[side] < 0), ...sides].flatMap(walk);
}

/** By the two sides of each segment, 2k for the start of segment k and 2k + 1 for its end: the side with which a line goes on there, or −1. */
function successors({ vertices, segments }: Pick<VectorNetwork, 'vertices' | 'segments'>): Int32Array {
  const next = new Int32Array(2 * segments.length).fill(-1);
  const meeting = vertices.map((): number[] => []);
  for (const side of next.keys())
    if (hasLength(vertices, segments[side >> 1])) meeting[vertexAt(segments, side)].push(side);
  for (const sides of meeting) {
    if (sides.length < 2) continue;
    const [one, other] = sides.length > 2 ? widestApart(sides, (side) => angleAt(vertices, segments, side)) : sides;
    next[one] = other;
    next[other] = one;
  }
  return next;
}

function widestApart(sides: readonly number[], angleOf: (side: number) => number): [number, number] {
  const around = sides.map((side) => ({ side, angle: angleOf(side) })).sort((a, b) => a.angle - b.angle);
  let widest = 0;
  let pair: [number, number] = [sides[0], sides[1]];
  for (const [k, { side, angle }] of around.entries()) {
    const after = around[(k + 1) % around.length];
    const gap = k + 1 < around.length ? after.angle - angle : after.angle - angle + 2 * Math.PI;
    if (gap <= widest) continue;
    widest = gap;
    pair = [side, after.side];
  }
  return pair;
}

/** The direction in which the segment leaves the vertex on this side. */
function angleAt(vertices: readonly Point[], segments: readonly VectorSegment[], side: number): number {
  const { start, end, tangentStart, tangentEnd } = segments[side >> 1];
  const [from, to] = side & 1 ? [end, start] : [start, end];
  const [leaving, arriving] = side & 1 ? [tangentEnd, tangentStart] : [tangentStart, tangentEnd];
  if (leaving.x || leaving.y) return Math.atan2(leaving.y, leaving.x);
  return Math.atan2(vertices[to].y + arriving.y - vertices[from].y, vertices[to].x + arriving.x - vertices[from].x);
}

function vertexAt(segments: readonly VectorSegment[], side: number): number {
  const { start, end } = segments[side >> 1];
  return side & 1 ? end : start;
}
