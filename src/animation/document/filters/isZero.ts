/** The test of an effect that changes nothing while all of these numbers are 0. */
export function isZero<Key extends string>(...keys: Key[]): (values: { numbers: Record<Key, number> }) => boolean {
  return ({ numbers }) => keys.every((key) => numbers[key] === 0);
}
