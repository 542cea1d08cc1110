import type { EffectValues } from './EffectFilter';

/** The test of an effect that changes nothing while all of these numbers are 0. */
export function isZero(...keys: string[]): (values: EffectValues) => boolean {
  return ({ numbers }) => keys.every((key) => numbers[key] === 0);
}
