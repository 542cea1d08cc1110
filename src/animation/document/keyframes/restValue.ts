import { type AnimatableProperty, type LaterProperty, type Layer, laterProperties } from '../project/AnimationProject';

/** The property's value while it has no keys. A layer that doesn't say a later one has its default. */
export function restValue(layer: Pick<Layer, AnimatableProperty>, property: AnimatableProperty): number {
  return layer[property] ?? laterProperties[property as LaterProperty]; // every layer says the others
}
