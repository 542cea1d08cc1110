import { isRecord } from '#animation/document';
import { translate } from '#app';
import { isKeyed } from './readLottieProperty';

/** The value of a property that can't be animated here; `label` names it in the genitive. */
export function staticValue(property: unknown, label: string, fallback?: unknown): unknown {
  if (property === undefined && fallback !== undefined) return fallback;
  if (!isRecord(property) || typeof property.x === 'string' || isKeyed(property))
    throw new Error(translate('Анимация {v0} пока не имеет редактируемого соответствия.', { v0: translate(label) }));
  return property.k;
}
