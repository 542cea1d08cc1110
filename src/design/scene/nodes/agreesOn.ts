import { isDeepEqual } from '#basics';

/** Whether two records say the same in these fields. */
export function agreesOn(fields: Iterable<string>, a: object, b: object): boolean {
  for (const field of fields) if (!isDeepEqual(Reflect.get(a, field), Reflect.get(b, field))) return false;
  return true;
}
