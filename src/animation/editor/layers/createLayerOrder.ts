import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { editableChoice } from './chosenLayers';
import { moveLayerRelative } from './moveLayerRelative';

export function createLayerOrder(editor: Editor) {
  const reorder = (layers: readonly Layer[]) =>
    editor.document.edit({ label: 'Изменение порядка слоёв', change: (view) => ({ ...view, layers }) });

  /** Moves the chosen layers to other places of the stack. */
  function restack(move: (layers: readonly Layer[], chosen: ReadonlySet<Layer>) => readonly Layer[]): void {
    const { layers } = editor.state.view;
    const moved = move(layers, new Set(editableChoice(editor.state)));
    if (moved.some((layer, k) => layer !== layers[k])) reorder(moved);
  }

  return {
    /** One step up (1) or down (-1) in the stack. */
    moveSelectedLayerStep: (step: 1 | -1) =>
      restack((layers, chosen) =>
        step === 1 ? raised(layers, chosen) : raised(layers.toReversed(), chosen).toReversed(),
      ),
    moveSelectedLayerToEdge: (edge: 'front' | 'back') =>
      restack((layers, chosen) => {
        const others = layers.filter((layer) => !chosen.has(layer));
        return edge === 'front' ? [...others, ...chosen] : [...chosen, ...others];
      }),
    /** Puts a layer directly above (`before`, as lists show the top one first) or below another. */
    moveLayerRelative(draggedId: string, targetId: string, before: boolean): void {
      const { view } = editor.state;
      const layers = moveLayerRelative(view.layers, draggedId, targetId, before);
      if (layers !== view.layers) reorder(layers);
    },
  };
}

/** Each chosen layer goes one place on, unless only chosen ones lie behind it. */
function raised(layers: readonly Layer[], chosen: ReadonlySet<Layer>): Layer[] {
  const moved = [...layers];
  for (let k = moved.length - 2; k >= 0; k--) {
    const [layer, next] = moved.slice(k, k + 2);
    if (chosen.has(layer) && !chosen.has(next)) moved.splice(k, 2, next, layer);
  }
  return moved;
}
