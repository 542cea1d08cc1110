import { isRecord } from '#basics';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';

/** Whether a position leaves the straight way between two keys. Most writers give straight ways tangents too, which they round. */
export function bendsBetween(key: LottieRecord, next: unknown): boolean {
  if (!key.to && !key.ti) return false;
  const tangents = [vectorOf(key.to), vectorOf(key.ti)];
  if (!tangents.flat().some(Boolean)) return false;
  const start = vectorOf(key.s);
  const end = vectorOf(isRecord(next) && next.s !== undefined ? next.s : key.e);
  const way = [0, 1, 2].map((axis) => (end[axis] ?? 0) - (start[axis] ?? 0));
  const squared = way.reduce((sum, step) => sum + step ** 2, 0);
  return tangents.some((tangent, index) => {
    const along = way.reduce((sum, step, axis) => sum + step * (tangent[axis] ?? 0), 0) / (squared || 1);
    const share = index ? -along : along;
    const aside = way.map((step, axis) => (tangent[axis] ?? 0) - along * step);
    return share < -1e-4 || share > 1 + 1e-4 || Math.hypot(...aside) > 0.01;
  });
}

function vectorOf(value: unknown): number[] {
  return Array.isArray(value) ? value.map((each) => lottieNumber(each)) : [];
}
