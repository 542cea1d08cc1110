/*
 * Turns what the user does in the timeline into calls on the editor's parts and writes to its
 * store. Many operations are methods of those parts, handed on as they are. The others first end
 * open gestures, stop playback, or set several fields of the state at once. Nothing of the state
 * is kept here: it is read at the time of a call, so the object stays usable while the state
 * changes.
 */
import { uniqueKeyRefs } from '#animation/document';
import type { LayerAction, TimelineOperations } from '#animation/timeline/ui';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { changeLayer } from '../../document/Edit';
import type { Editor } from '../../Editor';
import { findEditableLayer } from '../../layers/findLayer';

/** The editor's answer to everything that the timeline asks for. */
export function timelineCallbacks(editor: Editor): TimelineOperations {
  // Methods of these parts are handed on below without their object, so they have to work without
  // being called on it.
  const { store, document, playback, layers, keys, graph, values, screen } = editor;

  /** Ends what is in the hand first, since ending a drag of keys selects those keys. */
  function select(selection: Partial<AnimationEditorState>): void {
    document.endEditorGestures();
    // The caller's fields come last and win over the cleared ones: `onLayerSelection` sets its own
    // `selectedLayerIds`, while `onSelect` leaves them null. `selectedLayerId` isn't cleared here,
    // so each caller has to give it.
    store.setState({ selectedLayerIds: null, selectedKeys: [], selectedPointIndex: null, ...selection });
  }

  function toggleLayer(id: string, side: 'visible' | 'locked'): void {
    document.endEditorGestures();
    layers.toggleLayer(id, side);
  }

  // The `Record` type demands an entry for each `LayerAction`, so a new action doesn't compile
  // until it has one. No entry gets a layer id; what an action works on has to be in the editor's
  // state already.
  const layerActions: Record<LayerAction, () => void> = {
    split: layers.splitSelectedLayer,
    timing: () => editor.screen.openSheet('layerTiming'),
    duplicate: layers.duplicateSelectedLayer,
    delete: layers.deleteSelectedLayers,
    raise: () => layers.moveSelectedLayerStep(1),
    lower: () => layers.moveSelectedLayerStep(-1),
    lock: layers.toggleSelectionLock,
  };

  return {
    onTime: playback.seekTime,
    // One layer keeps the tool in use and lets playback run on. Deselecting or choosing several
    // goes back to the select tool, and choosing several stops playback, too.
    onSelect: (selectedLayerId) => select({ selectedLayerId }),
    onDeselect: () => select({ selectedLayerId: null, tool: 'select' }),
    // The last id becomes the single selected layer: ['a', 'b'] gives 'b', while null or an empty
    // list gives null.
    onLayerSelection: (ids) =>
      select({ selectedLayerIds: ids, selectedLayerId: ids?.at(-1) ?? null, playing: false, tool: 'select' }),
    // Doesn't go through `select`, so the selected layers stay as they are and no gesture is
    // ended.
    onSelectKeys: (refs) => store.setState({ selectedKeys: uniqueKeyRefs(refs) }),

    onMoveKeys: keys.moveKeys,
    onCancelMoveKeys: keys.endKeyDrag,
    onDragLayerTime: layers.dragLayerTime,
    onEaseKeys: keys.easeKeys,
    onToggleKeyEasyEase: keys.toggleKeyEasyEase,
    onToggleKeyHold: keys.toggleHoldKeys,
    onTogglePairedKey: keys.togglePairedKeys,
    onJumpKey: playback.jumpToAdjacentKey,
    onKeyframeMode: screen.setKeyframeMode,
    onToggleKey: keys.toggleKeyAtPlayhead,
    onCopyKey: keys.copyKey,
    // Pastes at the current time. If several keys were copied and the target property is among
    // theirs, all of them are pasted: x and y copied together and pasted onto x give keys to both.
    // Onto any other property goes only the clipboard's single `key`, under the name of that
    // property.
    onPasteKey(layerId, property) {
      const { keyClipboard, time } = editor.state;
      if (!keyClipboard) return;
      const { key, keys: all } = keyClipboard;
      const isAmong = all?.some((copied) => copied.property === property);
      keys.pasteKeys(layerId, all && isAmong ? all : [{ property, key }], time);
    },
    onDuplicateKeys: keys.duplicateKeys,
    onDeleteKeys: keys.deleteKeys,
    onToggleAnimation: keys.toggleAnimation,

    onValue: values.setPropertyValueAtPlayhead,
    onAdjustValues: values.adjustLayerValues,
    onShapeValue(layerId, field, value) {
      // This check comes before the gestures are ended, so a change that is turned down doesn't
      // interrupt a drag.
      if (!findEditableLayer(editor, layerId)) return;
      document.endEditorGestures();
      const change = changeLayer(layerId, (layer) => ({ ...layer, [field]: value }));
      document.edit({ label: 'Изменение слоя', change });
    },
    onGraphTrackChange: graph.applyGraphTrackChange,
    onEffectGraphTrackChange: graph.applyEffectGraphTrackChange,
    onUpdateEffects: layers.updateLayerEffects,

    onToggle: (layerId) => toggleLayer(layerId, 'visible'),
    onToggleLock: (layerId) => toggleLayer(layerId, 'locked'),
    onLayerAction(action) {
      document.endEditorGestures();
      // The time must not run on underneath an action, so playback stops before it.
      playback.stopPlayback();
      layerActions[action]();
    },
    onGroupLayers: layers.groupSelectedLayers,
    // This and `onAddEffect` open the same panel, and `offersMotions` tells the two cases apart.
    // Here the selection of several layers stays; `onAddEffect` narrows it to one layer and has to
    // reset `offersMotions`, which may still be set from here.
    onAnimateLayers: () => store.setState({ offersMotions: true, playing: false, activePanel: 'effects' }),
    onCopyEffects: (effects) => editor.clipboard.copyPayload({ kind: 'effects', effects }),
    onAddEffect: (selectedLayerId) =>
      store.setState({
        selectedLayerId,
        selectedLayerIds: null,
        offersMotions: false,
        playing: false,
        activePanel: 'effects',
      }),
    onAdd: () => screen.openSheet('shapes'),
    onEditProperties: screen.revealPropertySection,
    onEditShape: editor.canvas.editLayerPoints,
  };
}
