/*
 * Builds a moving version of the selected layer, stores it in one edit and plays it. An error
 * thrown on the way becomes a notice instead of reaching the caller.
 */
import { applyMotionPreset, findMotionPreset, type MotionOptions } from '#animation/document';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from './findLayer';

/** Gives the selected layer a ready-made motion and plays it. */
export function applyMotionPresetToLayer(editor: Editor, presetId: string, options: MotionOptions): void {
  const { document, store, screen, playback } = editor;
  // Comes before the lookup, because the motion is built from the layer found there.
  document.revertPanelEdits();
  const layer = findEditableLayer(editor, editor.state.selectedLayerId);
  if (!layer) {
    screen.notify('Сначала выберите незаблокированный слой');
    return;
  }
  try {
    const moving = applyMotionPreset(layer, presetId, editor.state.view.duration, options);
    // Getting the same object back means that no motion was added, so nothing is stored or played.
    if (moving === layer) screen.notify('Слой находится вне композиции. Сначала измените его начало или конец.');
    if (moving === layer) return;
    const property = findMotionPreset(presetId)?.properties[0];
    // The first key of the preset's first property becomes the selection, or none if there is no
    // such key.
    const key = property && moving.tracks[property]?.[0];
    const isDone = document.edit({
      label: keysLabel,
      change: changeLayer(layer.id, () => moving),
      selection: { selectedKeys: key ? [{ layerId: layer.id, property, id: key.id }] : [] },
    });
    if (!isDone) return;
    store.setState({
      revealLayer: null,
      recipeTargets: null,
      activePanel: 'timeline',
    });
    // A layer can begin before the composition: an inPoint of -0.5 plays from 0.
    playback.playFrom(Math.max(0, layer.inPoint));
    screen.notify(
      layer.visible
        ? 'Движение добавлено. Ключи можно изменить в таймлайне.'
        : 'Движение добавлено на скрытый слой. Включите его видимость для предпросмотра.',
    );
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
