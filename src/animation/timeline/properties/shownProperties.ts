import type { AnimatableProperty } from '#animation/document';

/** The properties that are edited together: both of a pair, any other by itself. */
export function shownProperties(property: AnimatableProperty): readonly AnimatableProperty[] {
  return pairs.find((pair) => pair.includes(property)) ?? [property];
}

const pairs: readonly (readonly AnimatableProperty[])[] = [
  ['x', 'y'],
  ['scaleX', 'scaleY'],
  ['anchorX', 'anchorY'],
  ['width', 'height'],
];
