import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';

/** The segments that surround no region. */
export function looseSegments(network: VectorNetwork): VectorSegment[] {
  const isEdge = edgesOf(network);
  return isEdge.includes(0) ? network.segments.filter((_, index) => !isEdge[index]) : [];
}

/** Those that do; all in a network without regions, which is one itself. */
export function edgeSegments(network: VectorNetwork): readonly VectorSegment[] {
  if (!network.regions.length) return network.segments;
  const isEdge = edgesOf(network);
  return isEdge.includes(0) ? network.segments.filter((_, index) => isEdge[index]) : network.segments;
}

function edgesOf({ segments, regions }: VectorNetwork): Uint8Array {
  const isEdge = new Uint8Array(segments.length);
  for (const { loops } of regions) for (const loop of loops) for (const index of loop) isEdge[index] = 1;
  return isEdge;
}
