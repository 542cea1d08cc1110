import { isRecord } from '#basics';
import { translate } from '#platform';
import { lottieArray, lottieNumber } from '../file/lottieValues';
import { isKeyed } from './readLottieProperty';

/** The value of a property that can't be animated here; `label` names it in the genitive. */
export function staticValue(property: unknown, label: string, fallback?: unknown): unknown {
  if (property === undefined && fallback !== undefined) return fallback;
  if (!isRecord(property) || typeof property.x === 'string' || isKeyed(property))
    throw new Error(translate('Анимация {v0} пока не имеет редактируемого соответствия.', { v0: translate(label) }));
  return property.k;
}

export function staticNumber(property: unknown, label: string, fallback?: number): number {
  return lottieNumber(staticValue(property, label, fallback));
}

/** The numbers of a list; `listLabel` names it in the nominative. */
export function staticNumbers(
  property: unknown,
  label: string,
  { fallback, listLabel = label }: { fallback?: readonly number[]; listLabel?: string } = {},
): number[] {
  return lottieArray(staticValue(property, label, fallback), listLabel).map((value) => lottieNumber(value));
}
