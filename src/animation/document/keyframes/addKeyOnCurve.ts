import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { easingCurves } from './easing';
import { type Keyframe, sameKeyTime, type Track } from './Keyframe';
import { propertyValueAt } from './layerPoseAt';
import { setKeyframe } from './setKeyframe';
import { splitEasingCurve } from './splitEasingCurve';

/** Adds a key that leaves the motion as it was: the curve that it lies on is parted in two. Few curves overshoot too far for that. */
export function addKeyOnCurve(layer: Layer, property: AnimatableProperty, time: number): Layer {
  const keyed = setKeyframe(layer, property, time, propertyValueAt(layer, property, time), 'linear');
  const track = withPartedCurve(keyed.tracks[property] ?? [], time);
  return { ...keyed, tracks: { ...keyed.tracks, [property]: track } };
}

/** The track whose new linear key at `time` takes over the rest of the curve that it lies on. */
export function withPartedCurve(track: Track, time: number): Track {
  const index = track.findIndex((key) => Math.abs(key.time - time) < sameKeyTime);
  const [previous, key, next] = [track[index - 1], track[index], track[index + 1]];
  return previous && next ? track.toSpliced(index - 1, 2, ...partedKeys(previous, key, next)) : track;
}

function partedKeys(previous: Keyframe, key: Keyframe, next: Keyframe): [previous: Keyframe, key: Keyframe] {
  if (previous.easing === 'hold') return [previous, { ...key, easing: 'hold' }];
  if (previous.easing === 'linear' && !previous.bezier) return [previous, key];
  const progress = (key.time - previous.time) / (next.time - previous.time);
  const halves = splitEasingCurve(previous.bezier ?? easingCurves[previous.easing], progress);
  if (!halves) return [previous, key];
  return [
    { ...previous, easing: 'linear', bezier: halves[0] },
    { ...key, bezier: halves[1] },
  ];
}
