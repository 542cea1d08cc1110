import {
  type AnimationProject,
  findMotionPreset,
  type Layer,
  type MotionOptions,
  setInMotion,
} from '#animation/document';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { layersForEffects } from './chosenLayers';
import { findEditableLayer } from './findLayer';

/** Ready-made motion: written as keys that can be changed, and played at once. */
export const createReadyMotions = (editor: Editor) => ({
  /** Gives the selected layer a ready-made motion, and those that were picked together with it. */
  applyMotionPresetToLayer(presetId: string, options: MotionOptions): void {
    const { document, store, screen, playback } = editor;
    document.revertPanelEdits();
    const layer = findEditableLayer(editor, editor.state.selectedLayerId);
    if (!layer) {
      screen.notify('Сначала выберите незаблокированный слой');
      return;
    }
    try {
      const { time, view } = editor.state;
      const move = (each: Layer) => setInMotion(each, presetId, view.duration, time, options);
      const moving = move(layer);
      if (moving === layer) screen.notify('Слой находится вне композиции. Сначала измените его начало или конец.');
      if (moving === layer) return;
      const property = findMotionPreset(presetId)?.properties[0];
      const key = property && moving.tracks[property]?.[0];
      const chosen = new Set(layersForEffects(editor.state).map(({ id }) => id));
      const isDone = document.edit({
        label: keysLabel,
        change: (now) => ({ ...now, layers: now.layers.map((each) => (chosen.has(each.id) ? move(each) : each)) }),
        selection: { selectedKeys: key ? [{ layerId: layer.id, property, id: key.id }] : [] },
      });
      if (!isDone) return;
      store.setState({
        revealLayer: null,
        recipeTargets: null,
        activePanel: 'timeline',
      });
      playback.playFrom(Math.max(0, layer.inPoint));
      screen.notify(
        layer.visible
          ? 'Движение добавлено. Ключи можно изменить в таймлайне.'
          : 'Движение добавлено на скрытый слой. Включите его видимость для предпросмотра.',
      );
    } catch (failure) {
      screen.notifyFailure(failure);
    }
  },

  /** Lets a recipe of the timeline room, which begins at `start`, write its keys on the layers chosen for it, else on the selected one. */
  applyLookRecipeToSelection(
    recipe: (view: AnimationProject, layerIds: readonly string[]) => AnimationProject,
    start: number,
  ): void {
    const { document, playback, screen, store } = editor;
    document.revertPanelEdits();
    const { view, recipeTargets, selectedLayerId } = editor.state;
    const chosen = new Set(recipeTargets ?? [selectedLayerId]);
    const targets = view.layers.filter(({ id }) => chosen.has(id));
    const ids = targets.map(({ id }) => id);
    if (!document.edit({ label: keysLabel, change: (now) => recipe(now, ids) })) return;
    const shown = targets.find(({ locked }) => !locked);
    store.setState({
      recipeTargets: null,
      activePanel: 'timeline',
      ...(shown && { selectedLayerId: shown.id, revealLayer: { id: shown.id } }),
    });
    playback.seekTime(start);
    playback.playFrom(editor.state.time);
    screen.notify('Переход добавлен. Все ключи можно изменить в таймлайне.');
  },
});
