/*
 * Connects the effects panel to the editor: state flows in through `useEditor`, and what the user
 * does flows back through callbacks that call the editor's operations. `recipeTargets` decides
 * what the panel prefers: `null` means the selected layer's effects, a list means recipes for
 * those layers.
 */
import { useState } from 'react';
import { isLayerActiveAt } from '#animation/document';
import { applyLookRecipe } from '#animation/timeline';
import { EffectsPanel, type EffectsPanelProps } from '#animation/timeline/ui';
import type { Editor } from '../Editor';
import { findLayer } from '../layers/findLayer';
import { updateLayerEffects } from '../layers/updateLayerEffects';
import { useEditor } from '../useEditor';
import { useTimeSource } from './useTimeSource';

/** The effects of the selected layer, or the transitions for the layers that were chosen for one. */
export function EditorEffects() {
  const editor = useEditor();
  const time = useTimeSource();
  // Built once, so the panel gets the same functions in each render. They must therefore read the
  // state when called, not capture it here.
  const [callbacks] = useState(() => effectsCallbacks(editor));
  const { recipeTargets, ...shown } = useEditor((state) => ({
    layer: findLayer(editor, state.selectedLayerId),
    view: state.view,
    project: state.project,
    playing: state.playing,
    readOnly: state.isReadOnly,
    recipeTargets: state.recipeTargets,
  }));
  // Only `null` falls back to the selected layer; an empty list stays empty and still prefers
  // recipes.
  return (
    <EffectsPanel
      time={time}
      recipeTargets={recipeTargets ?? (shown.layer ? [shown.layer.id] : [])}
      prefersRecipes={recipeTargets !== null}
      {...shown}
      {...callbacks}
    />
  );
}

type Callbacks = Pick<EffectsPanelProps, Extract<keyof EffectsPanelProps, `on${string}`>>;

function effectsCallbacks(editor: Editor): Callbacks {
  const { store, playback, layers, screen } = editor;
  return {
    onTime: playback.seekTime,
    onPlay: playback.togglePlayback,
    // Picking a layer ends the choice of recipe targets. If the layer isn't active at the current
    // time, say at 1 with an `inPoint` of 3, the time moves to 3.
    onSelectLayer(layerId) {
      layers.selectLayer(layerId);
      store.setState({ recipeTargets: null });
      const layer = findLayer(editor, layerId);
      if (layer && !isLayerActiveAt(layer, editor.state.time)) playback.seekTime(layer.inPoint);
    },
    onUpdate: (layerId, effects, recordUndo) => updateLayerEffects(editor, layerId, effects, recordUndo),
    onMotion: layers.applyMotionPresetToLayer,
    onRecipe: (recipeId, timing) =>
      layers.applyLookRecipeToSelection(
        (view, layerIds) => applyLookRecipe(view, layerIds, recipeId, timing),
        timing.start,
      ),
    // Leaves the panel for the timeline and asks it to reveal the new effect on the selected
    // layer, if there is one.
    onApplied: (effectId) =>
      store.setState(({ selectedLayerId }) => ({
        effectsOpen: false,
        activePanel: 'timeline',
        revealLayer: selectedLayerId ? { id: selectedLayerId, effectId } : null,
      })),
    onFailure: screen.notifyFailure,
  };
}
