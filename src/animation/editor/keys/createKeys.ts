import {
  type AnimationProject,
  addKeyOnCurve,
  deleteSelectedKeyframes,
  type EasingName,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  setSelectedEasing,
  toggleHoldEasing,
  toggleKeyEasing,
  toggleKeyframesAt,
} from '#animation/document';
import { keyNear } from '#animation/timeline';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer, findLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';
import { duplicateKeys } from './duplicateKeys';
import { easeTargets, keysToEase } from './easeTargets';
import { endKeyDrag } from './endKeyDrag';
import type { KeyOperations } from './KeyOperations';
import { moveKeys } from './moveKeys';
import { pasteKeys } from './pasteKeys';
import { toggleAnimation } from './toggleAnimation';

export function createKeys(editor: Editor): KeyOperations {
  const { store } = editor;
  const stopPlayback = () => store.setState({ playing: false });

  /** Changes the keys that can be changed, if there are any, as one undo step. */
  function changeKeys(
    refs: readonly KeyRef[],
    change: (view: AnimationProject) => AnimationProject,
    selectedKeys = editor.state.selectedKeys,
  ): boolean {
    if (!resolveKeyRefs(editor.state.view, refs).length) return false;
    return editor.document.edit({ label: keysLabel, change, selection: { selectedKeys } });
  }

  const removeKeys = (refs: readonly KeyRef[], time: number) =>
    changeKeys(refs, (view) => deleteSelectedKeyframes(view, refs, time));

  const changeLayerKeys = (layer: Layer, selectedKeys: readonly KeyRef[]) =>
    editor.document.edit({
      label: keysLabel,
      change: changeLayer(layer.id, () => layer),
      selection: { selectedKeys },
    });

  return {
    toggleKeyAtPlayhead(layerId, property) {
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const { fps } = editor.state.view;
      const time = currentFrameTime(editor.state);
      const found = keyNear(layer.tracks[property], time, fps);
      if (found) {
        removeKeys([{ layerId, property, id: found.id }], time);
        return;
      }
      const keyed = addKeyOnCurve(layer, property, time);
      const key = keyNear(keyed.tracks[property], time, fps);
      if (key) changeLayerKeys(keyed, [{ layerId, property, id: key.id }]);
    },
    toggleAnimation: (layerId, property) => toggleAnimation(editor, layerId, property),
    deleteKeys: (refs) => void changeKeys(refs, (view) => deleteSelectedKeyframes(view, refs, editor.state.time), []),
    async copyKey(ref) {
      const { property } = ref;
      const key = findLayer(editor, ref.layerId)?.tracks[property]?.find(({ id }) => id === ref.id);
      if (!key) return;
      store.setState({ keyClipboard: { property, key } });
      await editor.clipboard.copyKeyText({ property, key });
    },
    pasteKeys: (layerId, copied, time) => pasteKeys(editor, layerId, copied, time),
    duplicateKeys: (refs) => duplicateKeys(editor, refs),
    togglePairedKeys(layerId, group) {
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const { time, view } = editor.state;
      const toggled = toggleKeyframesAt(layer, group, time, view.fps, view.duration);
      changeLayerKeys(toggled.layer, toggled.refs);
    },

    applyEasyEase(easing = 'ease-in-out') {
      const refs = easeTargets(editor.state);
      if (changeKeys(refs, (view) => setSelectedEasing(view, keysToEase(view, refs), easing)))
        editor.screen.notify(easeNotices[easing] ?? 'Easy Ease применён');
    },
    easeKeys(refs, easing, bezier) {
      changeKeys(refs, (view) => setSelectedEasing(view, keysToEase(view, refs), easing, bezier));
    },
    toggleKeyEasyEase(ref) {
      changeKeys([ref], (view) => toggleKeyEasing(view, ref), [ref]);
    },
    toggleHoldKeys(refs) {
      const selectedKeys = refs.length === 1 ? refs : editor.state.selectedKeys;
      if (changeKeys(refs, (view) => toggleHoldEasing(view, refs), selectedKeys))
        editor.screen.notify('Hold переключён');
    },

    moveKeys: (refs, delta, final, duplicate) => moveKeys(editor, refs, delta, final, duplicate),
    endKeyDrag: (restore) => endKeyDrag(editor, restore),
  };
}

export const keysLabel = 'Изменение ключевых кадров';

const easeNotices: Partial<Record<EasingName, string>> = {
  'ease-in': 'Easy Ease In',
  'ease-out': 'Easy Ease Out',
};
