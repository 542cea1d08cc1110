import type { AnimatableProperty, Keyframe, KeyRef, Layer, Track } from '#animation/document';

/** The key that `find` takes from each of these properties, layer by layer. */
export function findKeys(
  layers: readonly Layer[],
  properties: readonly AnimatableProperty[],
  find: (track: Track | undefined) => Keyframe | undefined,
): KeyRef[] {
  return layers.flatMap(({ id: layerId, tracks }) =>
    properties.flatMap((property) => {
      const key = find(tracks[property]);
      return key ? [{ layerId, property, id: key.id }] : [];
    }),
  );
}
