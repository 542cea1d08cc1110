import type { VectorSegment } from '../geometry/VectorNetwork';
import { otherEnd } from './segmentEnds';
import { UnwalkedSegments } from './UnwalkedSegments';

/** Segments that follow one another through vertices where nothing else meets, by their indices. */
export interface SegmentChain {
  /** The vertex where it begins. */
  readonly start: number;
  readonly segments: readonly number[];
  readonly closed: boolean;
}

/** The network in pieces that end at forks and loose ends. */
export function chainSegments(segments: readonly VectorSegment[]): SegmentChain[] {
  const network = new UnwalkedSegments(segments);
  return segments.flatMap(({ start, end }, index): SegmentChain[] => {
    if (!network.take(index)) return [];
    const onwards = network.walk(end, true);
    if (onwards.tail === start) return [{ start, segments: [index, ...onwards.walked], closed: true }];
    const backwards = network.walk(start, true);
    const walked = [...backwards.walked.reverse(), index, ...onwards.walked];
    return [{ start: backwards.tail, segments: walked, closed: backwards.tail === onwards.tail }];
  });
}

/**
 * The same pieces for drawing them with rounded corners: those with ends first, each from the end that comes up first. So the dashes of a
 * line begin where they do while its corners are sharp.
 */
export function chainsFromEnds(segments: readonly VectorSegment[]): SegmentChain[] {
  const network = new UnwalkedSegments(segments);
  return [...network.ends(), ...segments.map(({ start }) => start)].flatMap((start) => network.walkAway(start));
}

/** The network in lines that begin at its loose ends and go on through forks. A closed network is one line; a closed part of an open one is in none. */
export function walkSegmentRuns(segments: readonly VectorSegment[]): number[][] {
  const network = new UnwalkedSegments(segments);
  const starts = network.looseEnds();
  if (!starts.length && segments.length) starts.push(segments[0].start);
  return starts.map((start) => network.walk(start).walked).filter((run) => run.length);
}

/** All of the network in lines that go on through forks. */
export function joinSegments(segments: readonly VectorSegment[]): number[][] {
  const network = new UnwalkedSegments(segments);
  return segments.flatMap(({ start, end }, index) => {
    if (!network.take(index)) return [];
    // Onwards first, so that a ring begins where its first segment does, as do its dashes.
    const onwards = network.walk(end).walked;
    return [[...network.walk(start).walked.reverse(), index, ...onwards]];
  });
}

/** The vertices of a network that is a single ring, from vertex 0 on. */
export function verticesAround(segments: readonly VectorSegment[]): number[] | null {
  const { walked, tail } = new UnwalkedSegments(segments).walk(0, true);
  if (tail !== 0 || walked.length !== segments.length) return null;
  let next = 0;
  return walked.map((index) => {
    const vertex = next;
    next = otherEnd(segments[index], vertex);
    return vertex;
  });
}
