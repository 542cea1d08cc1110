import type { VectorSegment } from '../geometry/VectorNetwork';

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
