import { type AnimatableProperty, type Layer, restValue, sortedByTime } from '#animation/document';
import type { NumberProperty } from '../LottieDocument';
import { keysWithinRange } from './keysWithinRange';
import { lottieKeys } from './lottieKeys';

/** A layer's property with its own keys and curves; `convert` turns each value into what the file says instead. */
export function encodeLottieProperty(
  layer: Layer,
  property: AnimatableProperty,
  fps: number,
  convert: (value: number) => number | number[] = (value) => value,
): NumberProperty {
  const keys = keysWithinRange(sortedByTime(layer.tracks[property] ?? []), property, fps);
  const first = keys.length ? keys[0].value : restValue(layer, property);
  if (keys.every(({ value }) => value === first)) return { a: 0, k: convert(first) };
  const heldKeys = keys.map((key) => ({ ...key, held: [convert(key.value)].flat() }));
  return { a: 1, k: lottieKeys(heldKeys, fps) };
}
