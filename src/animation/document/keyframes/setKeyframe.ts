import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { invalidBezierMessage, isValidBezier } from './easing';
import { type EasingName, isKeyAt, type Keyframe, type Track } from './Keyframe';
import { sortedByTime } from './keyframeValueAt';
import { newKeyId } from './keyMaker';
import { withPartedCurve } from './withPartedCurve';

/**
 * Sets a key, or replaces the one at the same time, which keeps its id and bezier and, unless one is given, its easing.
 * Like all that write values here it keeps within what a project file can hold. A `maker` is what sets a new key in place of somebody's hand.
 */
export function setKeyframe(
  layer: Layer,
  property: AnimatableProperty,
  time: number,
  value: number,
  easing?: EasingName,
  maker?: string,
): Layer {
  assertTimeAndValue(time, value);
  const track = layer.tracks[property] ?? [];
  const found = keyAtTime(track, time);
  if (found?.bezier && !isValidBezier(found.bezier)) throw new Error(invalidBezierMessage);
  const key: Keyframe = {
    id: found?.id ?? newKeyId(maker),
    time,
    value: storableValue(property, value),
    easing: easing ?? found?.easing ?? 'ease-in-out',
    ...(found?.bezier && { bezier: found.bezier }),
  };
  const keys = found ? track.map((other) => (other === found ? key : other)) : [...track, key];
  return { ...layer, tracks: { ...layer.tracks, [property]: sortedByTime(keys) } };
}

/**
 * Changes what the property shows at `time`: the key there, or the static value of a property without keys.
 * Between keys it changes nothing and returns the layer itself, unless `force` adds a key, which parts the curve there.
 */
export function setPropertyValue(
  layer: Layer,
  property: AnimatableProperty,
  time: number,
  value: number,
  force = false,
  maker?: string,
): Layer {
  assertTimeAndValue(time, value);
  const track = layer.tracks[property] ?? [];
  if (keyAtTime(track, time)) return setKeyframe(layer, property, time, value);
  if (!force) return track.length ? layer : { ...layer, [property]: storableValue(property, value) };
  const keyed = setKeyframe(layer, property, time, value, 'linear', maker);
  return { ...keyed, tracks: { ...keyed.tracks, [property]: withPartedCurve(keyed.tracks[property] ?? [], time) } };
}

/** Removes one key. The static value stays as it was, also when the last key goes. */
export function removeKeyframe(layer: Layer, property: AnimatableProperty, keyId: string): Layer {
  const { [property]: track = [], ...tracks } = layer.tracks;
  const keys = track.filter((key) => key.id !== keyId);
  return { ...layer, tracks: keys.length ? { ...tracks, [property]: keys } : tracks };
}

function keyAtTime(track: Track, time: number): Keyframe | undefined {
  return track.find((key) => isKeyAt(key, time));
}

function assertTimeAndValue(time: number, value: number): void {
  if (Number.isFinite(time) && time >= 0 && Number.isFinite(value)) return;
  throw new Error('Keyframes require a finite value and a non-negative time.');
}
