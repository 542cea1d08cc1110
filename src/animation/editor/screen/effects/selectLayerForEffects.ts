import { isLayerActiveAt } from '#animation/document';
import type { Editor } from '../../Editor';
import { findLayer } from '../../layers/findLayer';

/** Selects a layer and goes to a time at which its effects can be seen. */
export function selectLayerForEffects(editor: Editor, layerId: string): void {
  editor.layers.selectLayer(layerId);
  const layer = findLayer(editor, layerId);
  if (layer && !isLayerActiveAt(layer, editor.state.time)) editor.playback.seekTime(layer.inPoint);
}
