import { type Rect, rectHolds } from '#design/scene';

/** A distance on the canvas: along x at the height `cross`, or along y at that x. */
export interface MeasuredSegment {
  readonly axis: 'x' | 'y';
  readonly from: number;
  readonly to: number;
  readonly cross: number;
  readonly value: number;
}

/** The margins around a box inside the other, or else the way from one to the other. */
export function measureBetween(a: Rect, b: Rect): MeasuredSegment[] {
  if (rectHolds(b, a)) return margins(a, b);
  if (rectHolds(a, b)) return margins(b, a);
  const [one, other] = [sides(a), sides(b)];
  const segments: MeasuredSegment[] = [];
  const rows = overlap(one.top, one.bottom, other.top, other.bottom);
  const columns = overlap(one.left, one.right, other.left, other.right);
  // Apart on both axes, the two ways meet in a corner.
  const height = one.bottom < other.top ? one.bottom : other.bottom < one.top ? one.top : rows;
  const across = one.right < other.left ? other.left : other.right < one.left ? other.right : columns;
  if (one.right <= other.left) segments.push(segment('x', one.right, other.left, height));
  else if (other.right <= one.left) segments.push(segment('x', other.right, one.left, height));
  if (one.bottom <= other.top) segments.push(segment('y', one.bottom, other.top, across));
  else if (other.bottom <= one.top) segments.push(segment('y', other.bottom, one.top, across));
  return segments.filter(({ value }) => value > 0);
}

function margins(inner: Rect, outer: Rect): MeasuredSegment[] {
  const [small, large] = [sides(inner), sides(outer)];
  const [x, y] = [(small.left + small.right) / 2, (small.top + small.bottom) / 2];
  return [
    segment('x', large.left, small.left, y),
    segment('x', small.right, large.right, y),
    segment('y', large.top, small.top, x),
    segment('y', small.bottom, large.bottom, x),
  ].filter(({ value }) => value > 0);
}

export function segment(axis: 'x' | 'y', from: number, to: number, cross: number): MeasuredSegment {
  return { axis, from, to, cross, value: to - from };
}

function sides({ x, y, width, height }: Rect) {
  return { left: x, top: y, right: x + width, bottom: y + height };
}

function overlap(start: number, end: number, otherStart: number, otherEnd: number): number {
  return (Math.max(start, otherStart) + Math.min(end, otherEnd)) / 2;
}
