import type { AnimationProject, Layer } from '../../project/AnimationProject';
import type { Keyframe, Track } from '../Keyframe';
import { type AnyKeyRef, uniqueKeyRefs } from './KeyRef';
import { trackOfKey } from './trackOfKey';

export interface ResolvedKey<Ref extends AnyKeyRef> {
  layer: Layer;
  /** The keys among which it is. */
  track: Track;
  key: Keyframe;
  ref: Ref;
}

/** The keys that the references name, each once. What is missing or belongs to a locked layer is left out. */
export function resolveKeyRefs<Ref extends AnyKeyRef>(
  project: AnimationProject,
  refs: readonly Ref[],
): ResolvedKey<Ref>[] {
  const layers = new Map(project.layers.map((layer) => [layer.id, layer]));
  const keysById = new Map<Track, Map<string, Keyframe>>();
  return uniqueKeyRefs(refs).flatMap((ref) => {
    const layer = layers.get(ref.layerId);
    const track = layer && trackOfKey(layer, ref);
    if (!layer || layer.locked || !track) return [];
    const keys = keysById.get(track) ?? new Map(track.map((key) => [key.id, key]));
    keysById.set(track, keys);
    const key = keys.get(ref.id);
    return key ? [{ layer, track, key, ref }] : [];
  });
}
