import {
  createEffect,
  keyframeBudget,
  type LayerEffect,
  layerKeys,
  layerWithNewIds,
  mapLayerTracks,
  maxEffectsPerLayer,
  validateLayerEffects,
} from '#animation/document';
import { translate } from '#platform';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from './findLayer';

export function createLayerEffects(editor: Editor) {
  /** Opens the effect that came last, or first of several, for whoever turns its sliders next. */
  function showAdded(id: string, effect?: LayerEffect): void {
    editor.store.setState({ revealLayer: { id, ...(effect && { effectId: effect.id }) } });
    editor.screen.showPanel('effects');
  }

  return {
    addEffectToSelectedLayer(type: string): void {
      const layer = findEditableLayer(editor, editor.state.selectedLayerId);
      if (!layer) return;
      const effects = layer.effects ?? [];
      if (effects.length >= maxEffectsPerLayer) editor.screen.notify('На одном слое может быть до 12 эффектов.');
      else if (keyframeBudget(editor.state.project, layer).effects <= 0)
        editor.screen.notify('В проекте может быть не более 200 эффектов.');
      else {
        const effect = createEffect(type);
        const change = changeLayer(layer.id, () => ({ ...layer, effects: [...effects, effect] }));
        if (editor.document.edit({ label: 'Изменение эффектов', change })) showAdded(layer.id, effect);
      }
    },

    /** Puts copies of ready-made effects on the selected layer. Keys behind the composition's end are moved into it with all others. */
    addReadyEffects(effects: readonly LayerEffect[]): void {
      const { screen, state, document } = editor;
      const layer = findEditableLayer(editor, state.selectedLayerId);
      if (!layer) return;
      if ((layer.effects?.length ?? 0) + effects.length > maxEffectsPerLayer) {
        screen.notify(translate('На слое может быть до {v0} эффектов', { v0: maxEffectsPerLayer }));
        return;
      }
      const carrier = layerWithNewIds({ ...layer, tracks: {}, effects });
      const { duration } = state.view;
      const factor = duration / Math.max(duration, ...layerKeys(carrier).map(({ time }) => time));
      const { effects: added = [] } = mapLayerTracks(carrier, (track) =>
        track.map((key) => ({ ...key, time: Math.min(duration, key.time * factor) })),
      );
      const change = changeLayer(layer.id, (now) => ({ ...now, effects: [...(now.effects ?? []), ...added] }));
      if (!document.edit({ label: 'Изменение эффектов', change })) return;
      screen.closeSheet();
      showAdded(layer.id, added[0]);
    },

    /** Gives a layer another list of effects, if it's a good one. Where that is no step, they are only tried out. */
    updateLayerEffects(layerId: string, effects: readonly LayerEffect[], isStep = true): void {
      if (!findEditableLayer(editor, layerId)) return;
      try {
        const checked = validateLayerEffects(effects, editor.state.view.duration);
        editor.store.setState({ playing: false });
        editor.document.edit({
          label: 'Изменение эффектов',
          change: changeLayer(layerId, (layer) => ({ ...layer, effects: checked })),
          isStep,
        });
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },
  };
}
