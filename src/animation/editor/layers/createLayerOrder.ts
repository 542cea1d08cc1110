import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { findEditableLayer } from './findLayer';
import { moveLayerRelative } from './moveLayerRelative';

export function createLayerOrder(editor: Editor) {
  const reorder = (layers: readonly Layer[]) =>
    editor.document.edit({ label: 'Изменение порядка слоёв', change: (view) => ({ ...view, layers }) });

  /** Moves the selected layer to another place of the stack. */
  function restack(placeFor: (index: number, top: number) => number): void {
    const { view, selectedLayerId } = editor.state;
    const layer = findEditableLayer(editor, selectedLayerId);
    if (!layer) return;
    const index = view.layers.indexOf(layer);
    const place = placeFor(index, view.layers.length - 1);
    if (place === index || !view.layers[place]) return;
    reorder(view.layers.toSpliced(index, 1).toSpliced(place, 0, layer));
  }

  return {
    /** One step up (1) or down (-1) in the stack. */
    moveSelectedLayerStep: (step: 1 | -1) => restack((index) => index + step),
    moveSelectedLayerToEdge: (edge: 'front' | 'back') => restack((_, top) => (edge === 'front' ? top : 0)),
    /** Puts a layer directly above (`before`, as lists show the top one first) or below another. */
    moveLayerRelative(draggedId: string, targetId: string, before: boolean): void {
      const { view } = editor.state;
      const layers = moveLayerRelative(view.layers, draggedId, targetId, before);
      if (layers !== view.layers) reorder(layers);
    },
  };
}
