import { type Cubic, cubicPointAt } from '../Cubic';
import { cross, distance, dot, noLength, subtract } from '../vectors';

/** A segment of a contour with all that cutting its ends and finding it again takes. */
export interface MeasuredSegment {
  cubic: Cubic;
  /** The number of its start vertex. */
  index: number;
  straight: boolean;
  length: number;
  /** The length up to each of 33 evenly spaced parameters; only of a curved segment. */
  table?: number[];
  box: SegmentBox;
}

/** The box around a segment's control points, or around many segments. */
export interface SegmentBox {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export function measureSegment(cubic: Cubic, index: number): MeasuredSegment {
  const box = controlBox(cubic);
  if (isStraight(cubic)) return { cubic, index, straight: true, length: distance(cubic[0], cubic[3]), box };
  const table = chordLengths(cubic);
  return { cubic, index, straight: false, length: table[chords], table, box };
}

/** Whether the control points lie on the line from start to end, in order. */
export function isStraight([start, a, b, end]: Cubic): boolean {
  const chord = subtract(end, start);
  const length = distance(start, end);
  if (length <= noLength) return distance(start, a) <= noLength && distance(start, b) <= noLength;
  return [a, b].every(isOnChord) && dot(subtract(b, a), chord) >= -noLength;

  function isOnChord(point: Cubic[number]): boolean {
    const fromStart = subtract(point, start);
    return (
      Math.abs(cross(fromStart, chord)) <= noLength * length &&
      dot(fromStart, chord) >= -noLength &&
      dot(subtract(point, end), chord) <= noLength
    );
  }
}

/** The parameter that lies `reach` pixels of curve behind the segment's start. */
export function parameterAtLength({ cubic, length, table }: MeasuredSegment, reach: number): number {
  if (reach <= noLength || length <= noLength) return 0;
  if (reach >= length - noLength) return 1;
  return table ? parameterInTable(table, reach) : parameterOnLine(cubic, reach);
}

export function controlBox([a, b, c, d]: Cubic): SegmentBox {
  return {
    x0: Math.min(a[0], b[0], c[0], d[0]),
    y0: Math.min(a[1], b[1], c[1], d[1]),
    x1: Math.max(a[0], b[0], c[0], d[0]),
    y1: Math.max(a[1], b[1], c[1], d[1]),
  };
}

const chords = 32;

function chordLengths(cubic: Cubic): number[] {
  const table = [0];
  let previous = cubic[0];
  for (let chord = 1; chord <= chords; chord++) {
    const point = cubicPointAt(cubic, chord / chords);
    table.push(table[chord - 1] + distance(previous, point));
    previous = point;
  }
  return table;
}

function parameterInTable(table: number[], reach: number): number {
  const found = table.findIndex((length, chord) => chord > 0 && length >= reach);
  const chord = found < 0 ? chords : found;
  const [from, to] = [table[chord - 1], table[chord]];
  return (chord - 1 + (reach - from) / Math.max(noLength, to - from)) / chords;
}

/** A straight curve's parameter doesn't run evenly along it, so it is searched. */
function parameterOnLine([start, a, b, end]: Cubic, reach: number): number {
  const [toA, toB, toEnd] = [distance(start, a), distance(start, b), distance(start, end)];
  const [linear, square, cube] = [3 * toA, 3 * (toB - 2 * toA), toEnd - 3 * (toB - toA)];
  let low = 0;
  let high = 1;
  for (let halving = 0; halving < 28; halving++) {
    const t = (low + high) / 2;
    if (((cube * t + square) * t + linear) * t < reach) low = t;
    else high = t;
  }
  return (low + high) / 2;
}
