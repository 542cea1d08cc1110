import { CursorIcon } from '@phosphor-icons/react/dist/csr/Cursor';
import type { Layer } from '#animation/document';
import type { Editor } from '../../Editor';
import type { CanvasTool } from './CanvasTool';

/** Chooses layers and moves, scales and turns them. */
export const selectTool: CanvasTool = {
  name: 'Выбор и перемещение',
  icon: CursorIcon,
  handles: 'frame',
  dockItem: 'movement',
  press(editor, event, layerUnder) {
    if (editor.canvas.pressHandle(event)) return;
    const layer = layerUnder();
    if (layer) pressLayer(editor, event, layer);
    else editor.view.beginMarquee(event);
  },
  pressTwice({ document }, { compositionId }) {
    if (compositionId) document.openComposition(compositionId);
  },
};

/** Selects the layer and begins to move it, or with a modifier adds it to the others. */
function pressLayer(editor: Editor, event: PointerEvent, layer: Layer): void {
  if (event.button !== 0 || !event.isPrimary) return;
  if (event.shiftKey || event.ctrlKey || event.metaKey) {
    editor.layers.selectLayer(layer.id, true);
    return;
  }
  editor.store.setState(({ selectedLayerIds }) => ({
    selectedLayerId: layer.id,
    selectedLayerIds: selectedLayerIds?.includes(layer.id) ? selectedLayerIds : null,
    selectedKeys: [],
  }));
  editor.canvas.beginCanvasGesture(event, 'move', layer);
}
