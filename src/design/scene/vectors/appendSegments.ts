import { traceRoundedLoop } from '../corners/roundedLoops';
import { appendRoundedVectorPath } from '../corners/roundedVectors';
import type { PathSink } from '../geometry/PathSink';
import type { Point } from '../geometry/Point';
import type { VectorSegment, VectorVertex } from '../geometry/VectorNetwork';
import { type SegmentChain, walkSegmentRuns } from './segmentChains';
import { firstVertexOf, otherEnd, touches } from './segmentEnds';

/** Writes all segments, those that can be walked in one go as one line. */
export function appendSegmentsToPath(
  path: PathSink,
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
): void {
  if (appendRoundedVectorPath(path, segments, vertices)) return;
  const runs = walkSegmentRuns(segments);
  const written = new Set(runs.flat());
  for (const run of runs) appendWalk(path, run, segments, vertices);
  for (const index of segments.keys()) if (!written.has(index)) appendWalk(path, [index], segments, vertices);
}

/** Writes one loop of a region, closed. */
export function appendLoop(
  path: PathSink,
  loop: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
): void {
  if (!loop.length || traceRoundedLoop(path, loop, segments, vertices)) return;
  appendWalk(path, loop, segments, vertices);
  path.close();
}

export function appendChain(
  path: PathSink,
  { start, segments: chain, closed }: SegmentChain,
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
): void {
  if (traceRoundedLoop(path, chain, segments, vertices, start)) return;
  appendWalk(path, chain, segments, vertices, { start });
  if (closed) path.close();
}

/**
 * Writes segments in their order and anew where one doesn't follow the one before. Answers whether they are one line that ends where it
 * began. Handles no longer than `straightness` count as none.
 */
export function appendWalk(
  path: PathSink,
  walk: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  { start = firstVertexOf(walk, segments), straightness = 0 } = {},
): boolean {
  let isOneLine = true;
  let current = start;
  path.moveTo(vertices[start].x, vertices[start].y);
  for (const index of walk) {
    const segment = segments[index];
    if (!touches(segment, current)) {
      isOneLine = false;
      current = segment.start;
      path.moveTo(vertices[current].x, vertices[current].y);
    }
    appendSegment(path, segment, vertices, segment.start === current, straightness);
    current = otherEnd(segment, current);
  }
  return isOneLine && current === start;
}

/** Writes a segment from its start to its end, or the other way. */
export function appendSegment(
  path: PathSink,
  { start, end, tangentStart, tangentEnd }: VectorSegment,
  vertices: readonly VectorVertex[],
  forward: boolean,
  straightness = 0,
): void {
  const [from, leaving, to, arriving] = forward
    ? [vertices[start], tangentStart, vertices[end], tangentEnd]
    : [vertices[end], tangentEnd, vertices[start], tangentStart];
  const isLong = ({ x, y }: Point) => Math.abs(x) > straightness || Math.abs(y) > straightness;
  if (!isLong(leaving) && !isLong(arriving)) path.lineTo(to.x, to.y);
  else path.cubicTo(from.x + leaving.x, from.y + leaving.y, to.x + arriving.x, to.y + arriving.y, to.x, to.y);
}
