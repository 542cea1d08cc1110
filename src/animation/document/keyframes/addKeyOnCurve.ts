import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { propertyValueAt } from './layerPoseAt';
import { setPropertyValue } from './setKeyframe';

/** Adds a key that leaves the motion as it was: the curve that it lies on is parted in two. Few curves overshoot too far for that. */
export function addKeyOnCurve(layer: Layer, property: AnimatableProperty, time: number, maker?: string): Layer {
  return setPropertyValue(layer, property, time, propertyValueAt(layer, property, time), true, maker);
}
