import type { Point } from '../geometry/Point';
import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';

/** Where a loop or chain begins: at the end of its first segment that the second one doesn't touch. */
export function firstVertexOf(loop: readonly number[], segments: readonly VectorSegment[]): number {
  const first = segments[loop[0]];
  const second = loop.length > 1 ? segments[loop[1]] : undefined;
  return second && touches(second, first.start) && !touches(second, first.end) ? first.end : first.start;
}

export function touches({ start, end }: VectorSegment, vertex: number): boolean {
  return start === vertex || end === vertex;
}

export function otherEnd({ start, end }: VectorSegment, vertex: number): number {
  return start === vertex ? end : start;
}

/** Whether the segment leads anywhere. The last piece of a path often doesn't. */
export function hasLength(
  vertices: readonly Point[],
  { start, end, tangentStart, tangentEnd }: VectorSegment,
): boolean {
  const isCurved = tangentStart.x || tangentStart.y || tangentEnd.x || tangentEnd.y;
  return Boolean(isCurved) || vertices[start].x !== vertices[end].x || vertices[start].y !== vertices[end].y;
}

/** The vertices where a line ends, and no other begins. */
export function looseEnds({ vertices, segments }: VectorNetwork): ReadonlySet<number> {
  const uses = new Map<number, number>();
  for (const segment of segments) {
    const { start, end } = segment;
    if (start === end && !hasLength(vertices, segment)) continue;
    for (const vertex of [start, end]) uses.set(vertex, (uses.get(vertex) ?? 0) + 1);
  }
  return new Set([...uses].flatMap(([vertex, count]) => (count === 1 ? vertex : [])));
}
