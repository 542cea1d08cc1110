import {
  type AnimationProject,
  animatableProperties,
  isKeyOnFrame,
  type Keyframe,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  sortedByTime,
  uniqueKeyRefs,
} from '#animation/document';
import type { EditorState } from '../EditorState';
import { selectedLayerOf } from '../layers/selectedLayerOf';

/** The keys that an easing without named keys is for: the selected ones, else the selected layer's at the playhead, else all of its keys. */
export function easeTargets(state: EditorState): readonly KeyRef[] {
  const { selectedKeys, view, time } = state;
  if (selectedKeys.length) return selectedKeys;
  const layer = selectedLayerOf(state);
  const keys = layer ? keysOf(layer) : [];
  const here = keys.filter(({ key }) => isKeyOnFrame(key, time, view.fps));
  return (here.length ? here : keys).map(({ ref }) => ref);
}

/**
 * The keys whose easing is seen as that of `refs`. A key's easing shapes the way to the next one, so for the last key of a track it is that of
 * the key before.
 */
export function keysToEase(view: AnimationProject, refs: readonly KeyRef[]): readonly KeyRef[] {
  return uniqueKeyRefs(
    resolveKeyRefs(view, refs).map(({ layer, property, key }) => {
      const track = sortedByTime(layer.tracks[property] ?? []);
      const eased = key === track.at(-1) ? (track.at(-2) ?? key) : key;
      return { layerId: layer.id, property, id: eased.id };
    }),
  );
}

function keysOf(layer: Layer): { key: Keyframe; ref: KeyRef }[] {
  return animatableProperties.flatMap((property) =>
    (layer.tracks[property] ?? []).map((key) => ({ key, ref: { layerId: layer.id, property, id: key.id } })),
  );
}
