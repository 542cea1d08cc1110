import { animatableProperties, type Keyframe, type KeyRef, type Layer } from '#animation/document';

/** Every key of the layer's own tracks with its reference. */
export function layerKeys(layer: Layer): { key: Keyframe; ref: KeyRef }[] {
  return animatableProperties.flatMap((property) =>
    (layer.tracks[property] ?? []).map((key) => ({ key, ref: { layerId: layer.id, property, id: key.id } })),
  );
}
