import type { AnimatableProperty, AnimationProject, Layer } from '#animation/document';
import { sideScale } from './sideScale';

/** By how much a shown value at `time` is greater than the stored one. */
export function propertyScale(
  layer: Layer | undefined,
  property: AnimatableProperty,
  time: number,
  view: AnimationProject,
): number {
  if (property === 'scaleX' || property === 'scaleY') return 100;
  return layer && (property === 'width' || property === 'height') ? sideScale(layer, property, time, view) : 1;
}

export function propertyUnit(property: AnimatableProperty): string {
  return units[property] ?? '';
}

const units: Partial<Record<AnimatableProperty, string>> = { scaleX: '%', scaleY: '%', opacity: '%', rotation: '°' };
