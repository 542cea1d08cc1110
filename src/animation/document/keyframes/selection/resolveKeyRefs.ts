import type { AnimatableProperty, AnimationProject, Layer } from '../../project/AnimationProject';
import type { Keyframe, Track } from '../Keyframe';
import { type KeyRef, uniqueKeyRefs } from './KeyRef';

export interface ResolvedKey {
  layer: Layer;
  property: AnimatableProperty;
  key: Keyframe;
  ref: KeyRef;
}

/** The keys that the references name, each once. What is missing or belongs to a locked layer is left out. */
export function resolveKeyRefs(project: AnimationProject, refs: readonly KeyRef[]): ResolvedKey[] {
  const layers = new Map(project.layers.map((layer) => [layer.id, layer]));
  const keysById = new Map<Track, Map<string, Keyframe>>();
  return uniqueKeyRefs(refs).flatMap((ref) => {
    const layer = layers.get(ref.layerId);
    const track = layer?.tracks[ref.property];
    if (!layer || layer.locked || !track) return [];
    const keys = keysById.get(track) ?? new Map(track.map((key) => [key.id, key]));
    keysById.set(track, keys);
    const key = keys.get(ref.id);
    return key ? [{ layer, property: ref.property, key, ref }] : [];
  });
}
