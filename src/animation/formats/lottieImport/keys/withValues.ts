/*
 * Copies a layer and writes onto it values already read, pairing `properties` with `values` by
 * index, so both lists must have the same order.
 */
import type { AnimatableProperty, Layer } from '#animation/document';
import type { AnimatedValue } from './AnimatedValue';

/** The layer with these values, animated where they have keys. */
export function withValues(
  layer: Layer,
  properties: readonly AnimatableProperty[],
  values: readonly AnimatedValue[],
): Layer {
  // The track table gets its own copy, since the loop writes into it and the caller's layer must
  // stay unchanged.
  const next = { ...layer, tracks: { ...layer.tracks } };
  for (const [index, property] of properties.entries()) {
    const { value, keys } = values[index];
    next[property] = value;
    if (keys.length) next.tracks[property] = keys;
  }
  return next;
}
