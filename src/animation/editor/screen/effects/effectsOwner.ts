/*
 * Connects the effects panel to the editor without the panel knowing the editor. State flows out
 * through a derived store and the playback's time, and requests come back through callbacks that
 * mostly pass straight to the layers, the playback or the screen. EditorEffects creates the owner
 * once, so what changes has to be read inside the derivation or a callback.
 */
import { applyLookRecipe } from '#animation/timeline';
import type { EffectsPanelOwner } from '#animation/timeline/ui';
import { derivedStore } from '#platform';
import type { Editor } from '../../Editor';
import { editableChoice, leadingLayer } from '../../layers/chosenLayers';
import { selectLayerForEffects } from './selectLayerForEffects';

/** What the effects panel shows of the editor, and the editor's answer to everything that it asks for. */
export function effectsOwner(editor: Editor): EffectsPanelOwner {
  const { store, playback, layers, screen } = editor;
  return {
    shown: derivedStore([store], () => {
      // Reads the state afresh at each derivation; values taken outside would stay as they were
      // when the owner was made.
      const { view, project, playing, isReadOnly: readOnly, selectedKeys, offersMotions, revealLayer } = editor.state;
      return {
        layer: leadingLayer(editor.state),
        layerCount: editableChoice(editor.state).length,
        view,
        project,
        playing,
        readOnly,
        selectedKeys,
        offersMotions,
        addedEffectId: revealLayer?.effectId,
      };
    }),
    time: playback.time,
    onTime: playback.seekTime,
    onShowAt: playback.showAt,
    onPlay: playback.togglePlayback,
    onSelectLayer: (layerId) => selectLayerForEffects(editor, layerId),
    onUpdateEffects: layers.updateLayerEffects,
    onAddEffects: layers.addEffects,
    onCopyEffects: (effects) => editor.clipboard.copyPayload({ kind: 'effects', effects }),
    onMotion: layers.applyMotionPresetToLayer,
    // The recipe is wrapped in a function because the layers supply the view and the layer ids,
    // while the panel knows only the recipe and its timing.
    onRecipe: (recipeId, timing) =>
      layers.applyLookRecipeToSelection(
        (view, layerIds) => applyLookRecipe(view, layerIds, recipeId, timing),
        timing.start,
      ),
    onAddons: () => screen.openSheet('addons'),
    // Returns to the timeline and names the new effect in revealLayer, from which the derivation
    // above takes addedEffectId. Without a single selected layer there is nothing to reveal, but
    // the panel changes all the same.
    onApplied: (effectId) =>
      store.setState(({ selectedLayerId }) => ({
        activePanel: 'timeline',
        revealLayer: selectedLayerId ? { id: selectedLayerId, effectId } : null,
      })),
    onFailure: screen.notifyFailure,
  };
}
