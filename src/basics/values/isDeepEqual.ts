/**
 * Whether two values say the same, whatever records, lists, maps, sets and bytes they are made of. The order of a record's fields
 * doesn't matter; `sameJson` is for texts, in which it does. Numbers may differ by this part of them.
 */
export function isDeepEqual(a: unknown, b: unknown, tolerance = 0): boolean {
  if (Object.is(a, b) || a === b) return true;
  if (typeof a === 'number' && typeof b === 'number') return Math.abs(a - b) <= Math.abs(a) * tolerance;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  if (a instanceof Uint8Array && b instanceof Uint8Array) return hasEqualItems(a, b);
  if (kindOf(a) !== kindOf(b)) return false;
  if (Array.isArray(a) && Array.isArray(b)) return hasEqualItems(a, b, tolerance);
  if (a instanceof Map && b instanceof Map) {
    return a.size === b.size && [...a].every(([key, value]) => b.has(key) && isDeepEqual(value, b.get(key), tolerance));
  }
  if (a instanceof Set && b instanceof Set) return a.size === b.size && [...a].every((item) => b.has(item));
  const keys = Object.keys(a);
  if (keys.length !== Object.keys(b).length) return false;
  return keys.every((key) => Object.hasOwn(b, key) && isDeepEqual(Reflect.get(a, key), Reflect.get(b, key), tolerance));
}

/** Records without a prototype are records like others. */
function kindOf(value: object): unknown {
  return Object.getPrototypeOf(value) ?? Object.prototype;
}

function hasEqualItems(a: ArrayLike<unknown>, b: ArrayLike<unknown>, tolerance = 0): boolean {
  if (a.length !== b.length) return false;
  for (let k = 0; k < a.length; k++) if (a[k] !== b[k] && !isDeepEqual(a[k], b[k], tolerance)) return false;
  return true;
}
