import { animatableProperties, isKeyOnFrame, type Keyframe, type KeyRef, type Layer } from '#animation/document';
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

function keysOf(layer: Layer): { key: Keyframe; ref: KeyRef }[] {
  return animatableProperties.flatMap((property) =>
    (layer.tracks[property] ?? []).map((key) => ({ key, ref: { layerId: layer.id, property, id: key.id } })),
  );
}
