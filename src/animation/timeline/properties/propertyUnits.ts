import type { AnimatableProperty } from '#animation/document';

/** By how much a shown value is greater than the stored one. */
export function propertyScale(property: AnimatableProperty): number {
  return property === 'scaleX' || property === 'scaleY' ? 100 : 1;
}

export function propertyUnit(property: AnimatableProperty): string {
  return units[property] ?? '';
}

const units: Partial<Record<AnimatableProperty, string>> = { scaleX: '%', scaleY: '%', opacity: '%', rotation: '°' };
