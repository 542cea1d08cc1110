import { type AnimatableProperty, animatableProperties } from './AnimationProject';

/** A record with something for each property that can carry keys. */
export function forEachProperty<Made>(make: (property: AnimatableProperty) => Made): Record<AnimatableProperty, Made> {
  // Object.fromEntries forgets which names it was given.
  return Object.fromEntries(animatableProperties.map((property) => [property, make(property)])) as Record<
    AnimatableProperty,
    Made
  >;
}
