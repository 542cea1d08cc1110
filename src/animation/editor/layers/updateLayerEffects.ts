import { type LayerEffect, validateLayerEffects } from '#animation/document';
import type { Editor } from '../Editor';
import { findEditableLayer } from './findLayer';

/** Gives a layer another list of effects, if it's a good one. */
export function updateLayerEffects(
  editor: Editor,
  layerId: string,
  effects: readonly LayerEffect[],
  recordUndo = true,
): void {
  if (!findEditableLayer(editor, layerId)) return;
  try {
    const checked = validateLayerEffects(effects, editor.state.view.duration);
    editor.store.setState({ playing: false });
    editor.document.updateLayerById(layerId, (layer) => ({ ...layer, effects: checked }), recordUndo);
  } catch (failure) {
    editor.screen.notifyFailure(failure);
  }
}
