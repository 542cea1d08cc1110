import { storableValue } from '../file/fileLayerRanges';
import { restValue } from '../keyframes/restValue';
import { trackEntries } from '../keyframes/trackEntries';
import type { AnimatableProperty, Layer } from './AnimationProject';

/** The layer with other values of some properties, on itself and in their keys, as far as a file can hold them. */
export function mapLayerValues(
  layer: Layer,
  changes: Partial<Record<AnimatableProperty, (value: number) => number>>,
): Layer {
  const changed = (property: AnimatableProperty, value: number) =>
    storableValue(property, changes[property]?.(value) ?? value);
  const properties = Object.keys(changes) as AnimatableProperty[]; // no other names are in the record
  const tracks = trackEntries(layer).map(([property, track]) => [
    property,
    changes[property] ? track.map((key) => ({ ...key, value: changed(property, key.value) })) : track,
  ]);
  return {
    ...layer,
    ...Object.fromEntries(properties.map((property) => [property, changed(property, restValue(layer, property))])),
    tracks: Object.fromEntries(tracks),
  };
}
