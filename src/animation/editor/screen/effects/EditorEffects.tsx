import { useState } from 'react';
import { applyLookRecipe } from '#animation/timeline';
import { EffectsPanel, type EffectsPanelProps } from '#animation/timeline/ui';
import type { Editor } from '../../Editor';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import { selectLayerForEffects } from './selectLayerForEffects';

/** The effects of the selected layer, or the transitions for the layers that were chosen for one. */
export function EditorEffects({ hasHeading }: { hasHeading: boolean }) {
  const editor = useEditor();
  const [callbacks] = useState(() => effectsCallbacks(editor));
  const { recipeTargets, ...shown } = useEditor((state) => ({
    layer: selectedLayerOf(state),
    view: state.view,
    project: state.project,
    playing: state.playing,
    readOnly: state.isReadOnly,
    recipeTargets: state.recipeTargets,
  }));
  return (
    <EffectsPanel
      time={editor.playback.time}
      recipeTargets={recipeTargets ?? (shown.layer ? [shown.layer.id] : [])}
      prefersRecipes={recipeTargets !== null}
      hasHeading={hasHeading}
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
    onSelectLayer: (layerId) => selectLayerForEffects(editor, layerId),
    onUpdateEffects: layers.updateLayerEffects,
    onMotion: layers.applyMotionPresetToLayer,
    onRecipe: (recipeId, timing) =>
      layers.applyLookRecipeToSelection(
        (view, layerIds) => applyLookRecipe(view, layerIds, recipeId, timing),
        timing.start,
      ),
    onApplied: (effectId) =>
      store.setState(({ selectedLayerId }) => ({
        activePanel: 'timeline',
        revealLayer: selectedLayerId ? { id: selectedLayerId, effectId } : null,
      })),
    onFailure: screen.notifyFailure,
  };
}
