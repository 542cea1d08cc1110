import type { Editor } from '../../Editor';
import { findLayer } from '../../layers/findLayer';
import { goToLayers } from '../../playback/goToLayers';

/** Selects a layer and goes to a time at which its effects can be seen. */
export function selectLayerForEffects(editor: Editor, layerId: string): void {
  editor.layers.selectLayer(layerId);
  const layer = findLayer(editor, layerId);
  if (layer) goToLayers(editor, [layer]);
}
