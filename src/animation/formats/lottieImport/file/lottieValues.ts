import { cutName } from '#basics';
import { translate } from '#platform';

export type LottieRecord = Record<string, unknown>;

/** A number of the file; `fallback` when it is missing. */
export function lottieNumber(value: unknown, fallback?: number): number {
  const number = value === undefined ? fallback : value;
  if (typeof number !== 'number' || !(Math.abs(number) <= 1e8))
    throw new Error('Некорректное числовое значение Lottie.');
  return number;
}

/** A list of the file, which the message calls by `label`. */
export function lottieArray(value: unknown, label: string): unknown[] {
  if (!Array.isArray(value)) throw new Error(translate('Некорректный массив Lottie: {v0}.', { v0: translate(label) }));
  return value;
}

export function lottieName(value: unknown, fallback: string): string {
  return (typeof value === 'string' && cutName(value.trim(), 100)) || fallback;
}

export function isSameNumber(a: number, b: number): boolean {
  return Math.abs(a - b) < 1e-7;
}
