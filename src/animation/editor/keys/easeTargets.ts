import { isKeyOnFrame, type KeyRef } from '#animation/document';
import type { EditorState } from '../EditorState';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { layerKeys } from './layerKeys';

/** The keys that an easing without named keys is for: the selected ones, else the selected layer's at the playhead, else all of its keys. */
export function easeTargets(state: EditorState): readonly KeyRef[] {
  const { selectedKeys, view, time } = state;
  if (selectedKeys.length) return selectedKeys;
  const layer = selectedLayerOf(state);
  const keys = layer ? layerKeys(layer) : [];
  const here = keys.filter(({ key }) => isKeyOnFrame(key, time, view.fps));
  return (here.length ? here : keys).map(({ ref }) => ref);
}
