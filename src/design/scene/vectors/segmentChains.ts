import type { VectorSegment } from '../geometry/VectorNetwork';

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
    const before = network.walk(start).walked.reverse();
    return [[...before, index, ...network.walk(end).walked]];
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

class UnwalkedSegments {
  readonly #segments: readonly VectorSegment[];
  readonly #taken = new Set<number>();
  /** In the order in which the vertices come up. */
  readonly #byVertex = new Map<number, number[]>();

  constructor(segments: readonly VectorSegment[]) {
    this.#segments = segments;
    for (const [index, { start, end }] of segments.entries()) {
      for (const vertex of new Set([start, end])) {
        const here = this.#byVertex.get(vertex);
        if (here) here.push(index);
        else this.#byVertex.set(vertex, [index]);
      }
    }
  }

  /** Where one segment ends. One that comes back to its own start has no end. */
  looseEnds(): number[] {
    return this.ends().filter((vertex) => {
      const here = this.#byVertex.get(vertex) ?? [];
      return here.length === 1 && otherEnd(this.#segments[here[0]], vertex) !== vertex;
    });
  }

  /** Loose ends and forks. */
  ends(): number[] {
    return [...this.#byVertex].filter(([, here]) => here.length !== 2).map(([vertex]) => vertex);
  }

  /** false for a segment that was walked already. */
  take(index: number): boolean {
    const isNew = !this.#taken.has(index);
    this.#taken.add(index);
    return isNew;
  }

  /** Every piece that leaves the vertex. */
  walkAway(start: number): SegmentChain[] {
    return (this.#byVertex.get(start) ?? []).flatMap((index) => {
      if (!this.take(index)) return [];
      const { walked, tail } = this.walk(otherEnd(this.#segments[index], start), true);
      return [{ start, segments: [index, ...walked], closed: tail === start }];
    });
  }

  walk(from: number, stopsAtForks = false): { walked: number[]; tail: number } {
    const walked: number[] = [];
    let tail = from;
    for (;;) {
      const here = this.#byVertex.get(tail) ?? [];
      const next = stopsAtForks && here.length !== 2 ? undefined : here.find((index) => !this.#taken.has(index));
      if (next === undefined) return { walked, tail };
      this.#taken.add(next);
      walked.push(next);
      tail = otherEnd(this.#segments[next], tail);
    }
  }
}
