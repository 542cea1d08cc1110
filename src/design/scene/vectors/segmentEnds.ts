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

/** The vertices where a line ends, and no other begins. */
export function looseEnds({ segments }: Pick<VectorNetwork, 'segments'>): ReadonlySet<number> {
  const uses = new Map<number, number>();
  for (const { start, end } of segments)
    for (const vertex of [start, end]) uses.set(vertex, (uses.get(vertex) ?? 0) + 1);
  return new Set([...uses].flatMap(([vertex, count]) => (count === 1 ? vertex : [])));
}
