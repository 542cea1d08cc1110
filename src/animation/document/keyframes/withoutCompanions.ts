import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { keyMaker } from './keyMaker';
import { propertyValueAt } from './layerPoseAt';
import { restValue } from './restValue';
import { trackEntries } from './trackEntries';
import { withTrack } from './withTrack';

/**
 * A layer whose size no longer moves as it did `before`, without the keys that its place has only had since then. It stays where it is at `time`, unless its
 * size is what it was without keys.
 */
export function withoutCompanions(layer: Layer, before: Layer, time: number): Layer {
  const isResizing = ({ tracks }: Layer) =>
    sizes.some((size) => tracks[size]?.some((key, _, [first]) => key.value !== first.value));
  if (isResizing(layer) || !isResizing(before)) return layer;
  const isAtRest = sizes.every((size) => propertyValueAt(layer, size, time) === restValue(before, size));
  let still = layer;
  for (const [property, track] of trackEntries(layer)) {
    if (!track.every((key) => keyMaker(key) === 'companion')) continue;
    const value = isAtRest ? restValue(layer, property) : propertyValueAt(layer, property, time);
    still = withTrack({ ...still, [property]: value }, property, [], value);
  }
  return still;
}

const sizes: readonly AnimatableProperty[] = ['scaleX', 'scaleY', 'width', 'height'];
