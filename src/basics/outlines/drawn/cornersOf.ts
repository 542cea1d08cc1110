import type { Vector } from '../BezierContour';
import { dot } from '../vectors';
import { type DrawnLine, directionsFrom } from './DrawnLine';

/** The points at which a drawn line turns at once, and not little by little over the whole `span`. */
export function cornersOf(line: DrawnLine, span: number): number[] {
  const { lengths } = line;
  const turns = lengths.map((_, k) => turnAt(line, k, span));
  const corners: number[] = [];
  const sharpest = [...turns.keys()].filter((k) => turns[k] > 0).sort((a, b) => turns[b] - turns[a]);
  for (const k of sharpest) if (corners.every((other) => Math.abs(lengths[other] - lengths[k]) > span)) corners.push(k);
  return corners.sort((a, b) => a - b);
}

/** By how much the line turns at a corner; 0 elsewhere. A small curve turns straight lines along both sides as a corner does, but not parabolas, and trembling only these. */
export function turnAt(line: DrawnLine, k: number, span: number): number {
  const { lengths } = line;
  const last = lengths.length - 1;
  if (Math.min(lengths[k], lengths[last] - lengths[k]) < span / 3) return 0;
  const [back, forth] = [directionsFrom(line, k, 0, span), directionsFrom(line, k, last, span)];
  const turn = turnBetween(back.straight, forth.straight);
  return turn < leastTurn || turnBetween(back.bent, forth.bent) < leastBend ? 0 : turn;
}

const leastTurn = (65 / 180) * Math.PI;
const leastBend = (40 / 180) * Math.PI;

function turnBetween(back: Vector, forth: Vector): number {
  return Math.PI - Math.acos(Math.max(-1, Math.min(1, dot(back, forth))));
}
