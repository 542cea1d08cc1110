import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';

/** The segments that surround no region. */
export function looseSegments({ segments, regions }: VectorNetwork): VectorSegment[] {
  const used = new Set(regions.flatMap(({ loops }) => loops.flat()));
  return segments.filter((_, index) => !used.has(index));
}
