import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { beginCanvasGesture } from './beginCanvasGesture';

/** Selects the layer that was pressed, or with a modifier adds it to the others, and begins to move it. */
export function pressLayer(editor: Editor, event: PointerEvent, layer: Layer): void {
  if (event.button !== 0 || !event.isPrimary) return;
  if (event.shiftKey || event.ctrlKey || event.metaKey) editor.layers.selectLayer(layer.id, true);
  else {
    const { selectedLayerId, selectedLayerIds, selectedPointIndex, tool } = editor.state;
    editor.store.setState({
      selectedLayerId: layer.id,
      selectedLayerIds: selectedLayerIds?.includes(layer.id) ? selectedLayerIds : null,
      selectedKeys: [],
      selectedPointIndex: layer.id === selectedLayerId ? selectedPointIndex : null,
    });
    if (tool === 'select') beginCanvasGesture(editor, event, 'move', layer);
  }
}
