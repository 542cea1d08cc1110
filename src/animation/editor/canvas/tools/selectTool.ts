/*
 * Decides what a press on the canvas begins: a drag on a handle, a marquee, a change of the
 * selection or the move of a layer. Handles come first, then the layer that is meant, and the
 * selection is set before a move begins.
 */
import { CursorIcon } from '@phosphor-icons/react/dist/csr/Cursor';
import type { Layer } from '#animation/document';
import type { Editor } from '../../Editor';
import { layerMeant } from '../layerMeant';
import type { CanvasTool } from './CanvasTool';

/** Chooses layers and moves, scales and turns them. */
export const selectTool: CanvasTool = {
  name: 'Выбор и перемещение',
  icon: CursorIcon,
  handles: 'frame',
  dockItem: 'movement',
  press(editor, event, layerUnder, layerBeside) {
    if (editor.canvas.pressHandle(event, layerUnder)) return;
    const isAdding = event.shiftKey || event.ctrlKey || event.metaKey;
    const under = layerUnder();
    const near = under ?? layerBeside();
    // With Shift, Ctrl or Meta only a layer right under the pointer counts; a press beside one
    // begins a marquee.
    const { dragged: layer, tapped } = isAdding ? { dragged: under } : layerMeant(editor, event, under, near);
    if (!layer) editor.view.beginMarquee(event, near);
    else if (event.button !== 0 || !event.isPrimary) return;
    else if (isAdding) editor.layers.selectLayer(layer.id, true);
    else {
      dragLayer(editor, event, layer);
      editor.canvas.chooseOnTap(tapped);
    }
  },
  pressTwice({ document }, { compositionId }) {
    if (compositionId) document.openComposition(compositionId);
  },
};

/** Selects the layer, unless it is already chosen with others, and begins to move it. */
function dragLayer({ store, canvas }: Editor, event: PointerEvent, layer: Layer): void {
  // With `a` and `b` chosen, a press on `a` keeps both, while one on `c` leaves only `c`.
  store.setState(({ selectedLayerIds }) => ({
    selectedLayerId: layer.id,
    selectedLayerIds: selectedLayerIds?.includes(layer.id) ? selectedLayerIds : null,
  }));
  canvas.beginCanvasGesture(event, 'move', layer);
  store.setState({ selectedKeys: [] });
}
