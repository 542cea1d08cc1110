import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import type { Track } from './Keyframe';

/** The layer with another track for the property; without keys the track goes and the property rests at `restValue`. */
export function withTrack(layer: Layer, property: AnimatableProperty, track: Track, restValue: number): Layer {
  if (track.length) return { ...layer, tracks: { ...layer.tracks, [property]: track } };
  const { [property]: _, ...tracks } = layer.tracks;
  return { ...layer, tracks, [property]: storableValue(property, restValue) };
}
