/*
 * Checks a layer's new list of effects against the view's duration and stores it as an edit, or
 * reports the failure on the screen.
 */
import { type LayerEffect, validateLayerEffects } from '#animation/document';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from './findLayer';

/** Gives a layer another list of effects, if it's a good one. */
export function updateLayerEffects(
  editor: Editor,
  layerId: string,
  effects: readonly LayerEffect[],
  isStep = true,
): void {
  if (!findEditableLayer(editor, layerId)) return;
  try {
    // When this throws, playback hasn't been stopped and nothing has been edited yet.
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
}
