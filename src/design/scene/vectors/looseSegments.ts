import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';

/** The segments that surround no region. */
export function looseSegments({ segments, regions }: VectorNetwork): VectorSegment[] {
  const isUsed = new Uint8Array(segments.length);
  for (const { loops } of regions) for (const loop of loops) for (const index of loop) isUsed[index] = 1;
  return isUsed.includes(0) ? segments.filter((_, index) => !isUsed[index]) : [];
}
