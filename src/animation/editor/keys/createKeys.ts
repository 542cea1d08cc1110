/*
 * Builds the editor's operations on keyframes and merges them with those of createKeyMoves and
 * createKeyCopies. Refs that come in are mostly widened first to the keys they stand for, by
 * `meant` or `meantByCurve`. Then `changeKeys` hands a function of the view to the document, while
 * toggles that work out whole layers pass the finished layers to `changeLayerKeys`. Both write the
 * selection in the same edit as the keys. No state is kept here: each call reads the current view,
 * time and selection from the editor.
 */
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
  type Track,
  toggleHoldEasing,
  toggleKeyEasing,
  toggleKeyframesAt,
  uniqueKeyRefs,
  withoutCompanions,
  withTrack,
} from '#animation/document';
import { keyNear, meantKeys } from '#animation/timeline';
import { keysLabel, replaceLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { withEqualEffects } from '../layers/withEqualEffects';
import { currentFrameTime } from '../playback/currentFrameTime';
import { layersReached, linkedProperties } from '../values/reachOfValues';
import { createKeyCopies } from './createKeyCopies';
import { createKeyMoves } from './createKeyMoves';
import { easeTargets, keysBeforeEnds, withEasedKeys } from './easeTargets';
import { findKeys } from './findKeys';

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
    // Refs whose keys are gone resolve to nothing. Leaving here avoids an empty edit, and the
    // false keeps callers from announcing a change.
    if (!resolveKeyRefs(editor.state.view, refs).length) return false;
    return editor.document.edit({
      label: keysLabel,
      change: (view) => withEqualEffects(editor.state, view, change(view)),
      selection: { selectedKeys },
    });
  }

  const meant = (refs: readonly AnyKeyRef[]) => meantKeys(refs, editor.state.view, editor.state.keyframeMode);

  /** The keys that a curve for these is for: what is linked keeps its proportions on the way, too. */
  function meantByCurve(refs: readonly AnyKeyRef[]): readonly AnyKeyRef[] {
    // Only properties with a partner pass. With proportions kept, scaleX brings in scaleY even in
    // mode 'ae', because the mode is fixed to 'alight' for them. `meant` finds the same refs
    // again, hence uniqueKeyRefs.
    const linked = refs.filter(({ property }) => property && linkedProperties(property, editor.state).length > 1);
    return uniqueKeyRefs([...meantKeys(linked, editor.state.view, 'alight'), ...meant(refs)]);
  }

  const removeKeys = (refs: readonly AnyKeyRef[], time: number) =>
    changeKeys(refs, (view) => deleteSelectedKeyframes(view, refs, time));

  const changeLayerKeys = (changed: readonly Layer[], selectedKeys: readonly AnyKeyRef[]) =>
    editor.document.edit({
      label: keysLabel,
      change: replaceLayers(changed),
      selection: { selectedKeys },
    });

  /** Removes these keys at the playhead, if the last layer has one for the last property, or adds those that lack, with the values of this moment. */
  function toggleKeys(layers: readonly Layer[], properties: readonly AnimatableProperty[]): void {
    // The last layer and last property decide for all, so a mixed selection goes one way as a
    // whole. Empty lists end here, before playback is stopped.
    const [named, property] = [layers.at(-1), properties.at(-1)];
    if (!named || !property) return;
    stopPlayback();
    const time = currentFrameTime(editor.state);
    const keyHere = (track: Track | undefined) => keyNear(track, time, editor.state.view.fps);
    if (keyHere(named.tracks[property])) {
      removeKeys(findKeys(layers, properties, keyHere), time);
      return;
    }
    // A key that is already here stays untouched, with its value and easing.
    const withKey = (layer: Layer, each: AnimatableProperty) =>
      keyHere(layer.tracks[each]) ? layer : addKeyOnCurve(layer, each, time);
    // Each property is keyed on the result of the one before, so that none of the new keys is
    // lost.
    const keyed = layers.map((layer) => properties.reduce(withKey, layer));
    // Looked up in `keyed`, as the new keys are not in `layers`. Keys that were here before get
    // selected as well.
    changeLayerKeys(keyed, findKeys(keyed, properties, keyHere));
  }

  return {
    ...createKeyMoves(editor),
    ...createKeyCopies(editor),

    /** For a row of the timeline, which is one property of one layer. */
    toggleKeyAtPlayhead(layerId: string, property: AnimatableProperty): void {
      const layer = findEditableLayer(editor, layerId);
      if (layer) toggleKeys([layer], [property]);
    },
    /** For the panel: what a value there reaches, gets and loses its keys together. */
    toggleSelectedLayerKeys(property: AnimatableProperty): void {
      toggleKeys(layersReached(editor, property), linkedProperties(property, editor.state));
    },
    /** Gives a property its first key, or takes all its keys and keeps the value of this moment. */
    toggleAnimation(layerId: string, property: AnimatableProperty): void {
      // Has to come before the layer is read, so that the change builds on what the ended gestures
      // leave behind.
      editor.document.endEditorGestures();
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const value = propertyValueAt(layer, property, editor.state.time);
      // An empty track counts as no animation, the same as a missing one.
      const changed = layer.tracks[property]?.length
        ? withoutCompanions(withTrack(layer, property, [], value), layer, editor.state.time)
        : setKeyframe(layer, property, currentFrameTime(editor.state), value, 'linear');
      changeLayerKeys([changed], []);
    },
    togglePairedKeys(layerId: string, group: KeyframeGroup): void {
      const layer = findEditableLayer(editor, layerId);
      if (!layer) return;
      stopPlayback();
      const { time, view } = editor.state;
      const toggled = toggleKeyframesAt(layer, group, time, view.fps, view.duration);
      changeLayerKeys([toggled.layer], toggled.refs);
    },
    // The time is passed on because a property that loses its last key keeps the value of that
    // moment. The selection is emptied.
    deleteKeys(refs: readonly AnyKeyRef[]): void {
      const keys = meant(refs);
      changeKeys(keys, (view) => deleteSelectedKeyframes(view, keys, editor.state.time), []);
    },

    applyEasyEase(easing: EasingName = 'ease-in-out'): void {
      const refs = meantByCurve(easeTargets(editor.state));
      if (changeKeys(refs, (view) => withEasedKeys(view, refs, easing)))
        editor.screen.notify(easeNotices[easing] ?? 'Easy Ease применён');
    },
    easeKeys(refs: readonly AnyKeyRef[], easing: EasingName, bezier?: KeyBezier): void {
      const keys = meantByCurve(refs);
      changeKeys(keys, (view) => withEasedKeys(view, keys, easing, bezier));
    },
    // Each key is looked at on its own here: the last of a track is swapped for the key before it,
    // whose easing shapes the way there. A track's only key has none before it and stands for
    // itself. The selection remains on the key that was named.
    toggleKeyEasyEase(ref: AnyKeyRef): void {
      changeKeys(
        [ref],
        (view) => {
          const keys = meantByCurve([ref]).map((key) => keysBeforeEnds(view, [key])[0]?.before ?? key);
          return toggleKeyEasing(view, ...keys);
        },
        [ref],
      );
    },
    // A single key becomes the selection, several leave it as it is. Unlike an easing, a hold on a
    // last key goes to that key itself.
    toggleHoldKeys(refs: readonly AnyKeyRef[]): void {
      const selectedKeys = refs.length === 1 ? refs : editor.state.selectedKeys;
      const keys = meantByCurve(refs);
      if (changeKeys(keys, (view) => toggleHoldEasing(view, keys), selectedKeys))
        editor.screen.notify('Hold переключён');
    },
  };
}

const easeNotices: Partial<Record<EasingName, string>> = {
  'ease-in': 'Easy Ease In',
  'ease-out': 'Easy Ease Out',
};
