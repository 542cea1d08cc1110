import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';

/** Ends the open edit of the value pad with the layer as it was before. */
export function revertValuePad(editor: Editor): void {
  const pad = editor.openEdits.pad;
  editor.openEdits.pad = null;
  if (!pad || pad.compositionId !== editor.state.compositionId) return;
  if (editor.state.view.layers.some(({ id }) => id === pad.layer.id))
    editor.document.edit({
      label: 'Изменение слоя',
      change: changeLayer(pad.layer.id, ({ locked }) => ({ ...pad.layer, locked })),
      isStep: false,
    });
}
