/**
 * Siblings in .fig files are sorted by keys, texts that compare character by character. Between two keys there is mostly room for
 * another, so a layer moves without new keys for its siblings.
 */
type OrderKey = string;

/** The key of a position where nothing stood before: it rises with the position. */
export function fractionalPosition(index: number): OrderKey {
  const digit = String.fromCharCode(firstDigit + (index % digitCount));
  return '~'.repeat(Math.floor(index / digitCount)) + digit;
}

/** A key between two others, either of which may be absent. Nothing where there is no room, as below "!". */
export function orderKeyBetween(lower: OrderKey | null, upper: OrderKey | null): OrderKey | null {
  if (lower !== null && upper !== null && lower >= upper) return null;
  const start = lower ?? '';
  const end = upper ?? '';
  const shared = sharedLength(start, end);
  const low = shared < start.length ? start.charCodeAt(shared) : firstDigit - 1;
  const high = shared < end.length ? end.charCodeAt(shared) : firstDigit + digitCount;
  if (high - low > 1) return start.slice(0, shared) + String.fromCharCode(Math.floor((low + high) / 2));
  if (shared < start.length)
    return start.slice(0, shared + 1) + (orderKeyBetween(start.slice(shared + 1), null) ?? middleKey);
  const rest = end.slice(shared + 1);
  return rest ? end.slice(0, shared + 1) + (orderKeyBetween(null, rest) ?? '') : null;
}

export function hasOrderKeyBetween(lower: OrderKey | null, upper: OrderKey | null): boolean {
  return orderKeyBetween(lower, upper) !== null;
}

/** A key between two others that ends with `suffix` where that fits. Without room it lies above `lower` alone. */
export function orderKeyBetweenWithSuffix(lower: OrderKey | null, upper: OrderKey | null, suffix = ''): OrderKey {
  const key = orderKeyBetween(lower, upper);
  if (key === null) return (orderKeyBetween(lower, null) ?? middleKey) + suffix;
  if (!suffix) return key;
  if (upper === null) return key + suffix;
  for (let next: OrderKey | null = key; next !== null; next = orderKeyBetween(next, upper)) {
    if (next + suffix < upper) return next + suffix;
    if (!upper.startsWith(next)) break;
  }
  return key;
}

/** Digits are all visible ASCII characters. */
const firstDigit = 33;
const digitCount = 94;
const middleKey = 'O';

function sharedLength(first: string, second: string): number {
  let length = 0;
  while (length < first.length && first[length] === second[length]) length++;
  return length;
}
