import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { restValue } from './restValue';

/** The layer with one property's value and keys taken from another one. */
export function withProperty(layer: Layer, property: AnimatableProperty, source: Layer): Layer {
  const { [property]: _, ...tracks } = layer.tracks;
  const track = source.tracks[property];
  return {
    ...layer,
    [property]: restValue(source, property),
    tracks: { ...tracks, ...(track && { [property]: track }) },
  };
}
