import { isDeepEqual } from '#basics';

/** Whether two records say the same in these fields. Numbers may differ by the `tolerance`, a part of them. */
export function agreesOn(fields: Iterable<string>, a: object, b: object, tolerance = 0): boolean {
  for (const field of fields) if (!isDeepEqual(Reflect.get(a, field), Reflect.get(b, field), tolerance)) return false;
  return true;
}
