import {
  createEffect,
  keyframeBudget,
  type Layer,
  type LayerEffect,
  layerKeys,
  layerWithNewIds,
  mapLayerTracks,
  maxEffectsPerLayer,
  placeEffectPreset,
  validateLayerEffects,
} from '#animation/document';
import { translate } from '#platform';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { changeChosenLayers } from './changeChosenLayers';
import { editableChoice } from './chosenLayers';
import { findEditableLayer } from './findLayer';
import { withEqualEffects } from './withEqualEffects';

export function createLayerEffects(editor: Editor) {
  /** Gives every chosen layer more effects, and opens the first new one for whoever turns its sliders next. */
  function addToChosen(make: (layer: Layer) => readonly LayerEffect[]): boolean {
    const { store, screen, state } = editor;
    const firstAdded = new Map<string, LayerEffect>();
    const isDone = changeChosenLayers(editor, 'Изменение эффектов', (layer) => {
      const added = make(layer);
      firstAdded.set(layer.id, added[0]);
      return { ...layer, effects: [...(layer.effects ?? []), ...added] };
    });
    if (!isDone) return false;
    const [last] = [...firstAdded.keys()].toReversed();
    const id = firstAdded.has(state.selectedLayerId ?? '') ? (state.selectedLayerId ?? last) : last;
    const effectId = firstAdded.get(id)?.id;
    store.setState({ revealLayer: { id, ...(effectId && { effectId }) } });
    screen.showPanel('effects');
    return true;
  }

  /** Whether each of these layers can take so many more effects; if not, the user is told. */
  function hasRoom(chosen: readonly Layer[], count: number): boolean {
    const isFull = chosen.some(({ effects = [] }) => effects.length + count > maxEffectsPerLayer);
    if (isFull) editor.screen.notify('На одном слое может быть до 12 эффектов.');
    else if (chosen.some((layer) => keyframeBudget(editor.state.project, layer).effects < count))
      editor.screen.notify('В проекте может быть не более 200 эффектов.');
    else return true;
    return false;
  }

  return {
    /** Gives every chosen layer an effect of its own. */
    addEffectToSelectedLayer(type: string): void {
      if (hasRoom(editableChoice(editor.state), 1)) addToChosen(() => [createEffect(type)]);
    },

    /** Gives a layer these effects, and copies of them to those that are chosen together with it. Tells whether it has them now. */
    addEffects(layerId: string, added: readonly LayerEffect[]): boolean {
      const chosen = editableChoice(editor.state);
      if (!chosen.some(({ id }) => id === layerId) || !hasRoom(chosen, added.length)) return false;
      editor.store.setState({ playing: false });
      const change = (layer: Layer) => {
        const own = layer.id === layerId ? added : (layerWithNewIds({ ...layer, effects: added }).effects ?? []);
        return { ...layer, effects: [...(layer.effects ?? []), ...own] };
      };
      return changeChosenLayers(editor, 'Изменение эффектов', change, chosen);
    },

    /** Puts copied effects on the chosen layers, behind those that are there. */
    pasteEffects(copied: readonly LayerEffect[]): void {
      const { screen, state } = editor;
      const chosen = editableChoice(state);
      if (!chosen.length) screen.notify('Выберите слой, на который вставить эффекты.');
      if (!chosen.length || !copied.length || !hasRoom(chosen, copied.length)) return;
      const { duration } = state.view;
      addToChosen((layer) => placeEffectPreset(copied, duration, keyframeBudget(state.project, layer)));
    },

    /** Puts copies of ready-made effects on the chosen layers. Keys behind the composition's end are moved into it with all others. */
    addReadyEffects(effects: readonly LayerEffect[]): void {
      const { screen, state } = editor;
      const { duration } = state.view;
      if (editableChoice(state).some((layer) => (layer.effects?.length ?? 0) + effects.length > maxEffectsPerLayer)) {
        screen.notify(translate('На слое может быть до {v0} эффектов', { v0: maxEffectsPerLayer }));
        return;
      }
      const isDone = addToChosen((layer) => {
        const carrier = layerWithNewIds({ ...layer, tracks: {}, effects });
        const factor = duration / Math.max(duration, ...layerKeys(carrier).map(({ time }) => time));
        const { effects: added = [] } = mapLayerTracks(carrier, (track) =>
          track.map((key) => ({ ...key, time: Math.min(duration, key.time * factor) })),
        );
        return added;
      });
      if (isDone) screen.closeSheet();
    },

    /**
     * Gives a layer another list of effects, if it's a good one, and changes equal effects of those that are chosen together with it. Where that is no
     * step, they are only tried out.
     */
    updateLayerEffects(layerId: string, effects: readonly LayerEffect[], isStep = true): void {
      if (!findEditableLayer(editor, layerId)) return;
      try {
        const checked = validateLayerEffects(effects, editor.state.view.duration);
        editor.store.setState({ playing: false });
        editor.document.edit({
          label: 'Изменение эффектов',
          change: (view) =>
            withEqualEffects(
              editor.state,
              view,
              changeLayer(layerId, (layer) => ({ ...layer, effects: checked }))(view),
            ),
          isStep,
        });
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },
  };
}
