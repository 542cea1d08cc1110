/*
 * Tests a position key's tangents against its end value, taken from the next key's `s` or else
 * from the key's own `e`. Without tangents the way is straight.
 */
import { isRecord } from '#basics';
import { bendsAside } from '../../paths/bendsAside';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';

/** Whether a position leaves the straight way between two keys. */
export function bendsBetween(key: LottieRecord, next: unknown): boolean {
  if (!key.to && !key.ti) return false;
  const end = isRecord(next) && next.s !== undefined ? next.s : key.e;
  return bendsAside(vectorOf(key.s), vectorOf(end), vectorOf(key.to), vectorOf(key.ti));
}

/**
 * Anything but a list counts as a vector without components.
 */
function vectorOf(value: unknown): number[] {
  return Array.isArray(value) ? value.map((each) => lottieNumber(each)) : [];
}
