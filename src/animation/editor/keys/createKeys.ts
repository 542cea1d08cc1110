import {
  type AnimatableProperty,
  type AnimationProject,
  type AnyKeyRef,
  addKeyOnCurve,
  deleteSelectedKeyframes,
  type EasingName,
  type KeyBezier,
  type KeyframeGroup,
  type Layer,
  propertyValueAt,
  resolveKeyRefs,
  setKeyframe,
  toggleHoldEasing,
  toggleKeyEasing,
  toggleKeyframesAt,
  withoutCompanions,
  withTrack,
} from '#animation/document';
import { keyNear, meantKeys } from '#animation/timeline';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { withEqualEffects } from '../layers/withEqualEffects';
import { currentFrameTime } from '../playback/currentFrameTime';
import { createKeyCopies } from './createKeyCopies';
import { createKeyMoves } from './createKeyMoves';
import { easeTargets, keysBeforeEnds, withEasedKeys } from './easeTargets';

export type Keys = ReturnType<typeof createKeys>;

export function createKeys(editor: Editor) {
  const { store } = editor;
  const stopPlayback = () => store.setState({ playing: false });

  /** Changes the keys that can be changed, if there are any, as one undo step. */
  function changeKeys(
    refs: readonly AnyKeyRef[],
    change: (view: AnimationProject) => AnimationProject,
    selectedKeys = editor.state.selectedKeys,
  ): boolean {
    if (!resolveKeyRefs(editor.state.view, refs).length) return false;
    return editor.document.edit({
      label: keysLabel,
      change: (view) => withEqualEffects(editor.state, view, change(view)),
      selection: { selectedKeys },
    });
  }

  const meant = (refs: readonly AnyKeyRef[]) => meantKeys(refs, editor.state.view, editor.state.keyframeMode);

  const removeKeys = (refs: readonly AnyKeyRef[], time: number) =>
    changeKeys(refs, (view) => deleteSelectedKeyframes(view, refs, time));

  const changeLayerKeys = (layer: Layer, selectedKeys: readonly AnyKeyRef[]) =>
    editor.document.edit({
      label: keysLabel,
      change: changeLayer(layer.id, () => layer),
      selection: { selectedKeys },
    });

  return {
    ...createKeyMoves(editor),
    ...createKeyCopies(editor),

    /** Removes the key at the playhead, or adds one with the value of this moment. */
    toggleKeyAtPlayhead(layerId: string, property: AnimatableProperty): void {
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
    /** Gives a property its first key, or takes all its keys and keeps the value of this moment. */
    toggleAnimation(layerId: string, property: AnimatableProperty): void {
      editor.document.endEditorGestures();
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const value = propertyValueAt(layer, property, editor.state.time);
      const changed = layer.tracks[property]?.length
        ? withoutCompanions(withTrack(layer, property, [], value), layer, editor.state.time)
        : setKeyframe(layer, property, currentFrameTime(editor.state), value, 'linear');
      changeLayerKeys(changed, []);
    },
    togglePairedKeys(layerId: string, group: KeyframeGroup): void {
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const { time, view } = editor.state;
      const toggled = toggleKeyframesAt(layer, group, time, view.fps, view.duration);
      changeLayerKeys(toggled.layer, toggled.refs);
    },
    deleteKeys(refs: readonly AnyKeyRef[]): void {
      const keys = meant(refs);
      changeKeys(keys, (view) => deleteSelectedKeyframes(view, keys, editor.state.time), []);
    },

    applyEasyEase(easing: EasingName = 'ease-in-out'): void {
      const refs = meant(easeTargets(editor.state));
      if (changeKeys(refs, (view) => withEasedKeys(view, refs, easing)))
        editor.screen.notify(easeNotices[easing] ?? 'Easy Ease применён');
    },
    easeKeys(refs: readonly AnyKeyRef[], easing: EasingName, bezier?: KeyBezier): void {
      const keys = meant(refs);
      changeKeys(keys, (view) => withEasedKeys(view, keys, easing, bezier));
    },
    toggleKeyEasyEase(ref: AnyKeyRef): void {
      const toggle = (view: AnimationProject, key: AnyKeyRef) =>
        toggleKeyEasing(view, keysBeforeEnds(view, [key])[0]?.before ?? key);
      changeKeys([ref], (view) => meant([ref]).reduce(toggle, view), [ref]);
    },
    toggleHoldKeys(refs: readonly AnyKeyRef[]): void {
      const selectedKeys = refs.length === 1 ? refs : editor.state.selectedKeys;
      const keys = meant(refs);
      if (changeKeys(keys, (view) => toggleHoldEasing(view, keys), selectedKeys))
        editor.screen.notify('Hold переключён');
    },
  };
}

const easeNotices: Partial<Record<EasingName, string>> = {
  'ease-in': 'Easy Ease In',
  'ease-out': 'Easy Ease Out',
};
