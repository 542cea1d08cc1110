/** Whether two plain records have the same JSON text, in which the order of keys counts. The first difference ends the search. */
export function sameJson(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isRecord(a) || !isRecord(b) || !haveSameKeys(a, b)) return JSON.stringify(a) === JSON.stringify(b);
  return Object.keys(a).every((key) => sameJson(a[key], b[key]));
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

function haveSameKeys(a: object, b: object): boolean {
  const keys = Object.keys(b);
  return (
    Array.isArray(a) === Array.isArray(b) &&
    Object.keys(a).length === keys.length &&
    Object.keys(a).every((key, k) => key === keys[k])
  );
}
