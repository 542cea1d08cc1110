import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import type { Track } from './Keyframe';

/** The layer's keyed properties with their tracks, in stored order. */
export function trackEntries(layer: Layer): [AnimatableProperty, Track][] {
  // Object.entries forgets which names a record has; every reader of projects refuses others.
  return Object.entries(layer.tracks) as [AnimatableProperty, Track][];
}
