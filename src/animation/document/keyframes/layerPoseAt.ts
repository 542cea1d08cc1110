import {
  type AnimatableProperty,
  animatableProperties,
  type Layer,
  laterProperties,
} from '../project/AnimationProject';
import { keyframeValueAt } from './keyframeValueAt';
import { restValue } from './restValue';

/** A layer that says every property. */
export type LayerPose = Layer & Readonly<Record<AnimatableProperty, number>>;

/** The layer with all its animatable fields as they are at `time`. Everything else is shared with the layer; nothing is clamped. */
export function layerPoseAt(layer: Layer, time: number): LayerPose {
  const pose = { ...laterProperties, ...layer };
  for (const property of animatableProperties)
    if (layer.tracks[property]) pose[property] = propertyValueAt(layer, property, time);
  return pose;
}

/** The property's value at `time`: its keys, or its static value when it has none. */
export function propertyValueAt(layer: Layer, property: AnimatableProperty, time: number): number {
  return keyframeValueAt(layer.tracks[property], time, restValue(layer, property));
}
