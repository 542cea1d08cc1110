import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { editableChoice } from './chosenLayers';

/** Changes each of the chosen layers that isn't locked, all as one undo step. Tells whether there is another project now. */
export function changeChosenLayers(
  editor: Editor,
  label: string,
  change: (layer: Layer) => Layer,
  chosen: readonly Layer[] = editableChoice(editor.state),
): boolean {
  const changed = new Map(chosen.map((layer) => [layer, change(layer)]));
  if (chosen.every((layer) => changed.get(layer) === layer)) return false;
  return editor.document.edit({
    label,
    change: (view) => ({ ...view, layers: view.layers.map((layer) => changed.get(layer) ?? layer) }),
  });
}
