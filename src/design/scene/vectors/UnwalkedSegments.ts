import type { VectorSegment } from '../geometry/VectorNetwork';
import { otherEnd } from './segmentEnds';

/** A network that is walked segment by segment, each of them once. */
export class UnwalkedSegments {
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
  walkAway(start: number): { start: number; segments: number[]; closed: boolean }[] {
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
