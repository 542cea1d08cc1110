import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import type { Track } from './Keyframe';
import { isReadyMade } from './keyMaker';
import { restValue } from './restValue';

/**
 * The layer with another track for the property. Without keys the track goes, and the property rests at what it has `shown`; without a ready motion, at what
 * it was before that.
 */
export function withTrack(layer: Layer, property: AnimatableProperty, track: Track, shown: number): Layer {
  if (track.length) return { ...layer, tracks: { ...layer.tracks, [property]: track } };
  const { [property]: former = [], ...tracks } = layer.tracks;
  const rest = isReadyMade(former) ? restValue(layer, property) : shown;
  // Somebody who takes keys away doesn't want to hide the layer for good.
  const values = hiding.has(property)
    ? [rest, restValue(layer, property), ...former.map(({ value }) => value)]
    : [rest];
  return { ...layer, tracks, [property]: storableValue(property, values.find(Boolean) ?? 0) };
}

/** Where these are 0, nothing of a layer shows. */
const hiding: ReadonlySet<AnimatableProperty> = new Set(['scaleX', 'scaleY', 'width', 'height', 'opacity']);
