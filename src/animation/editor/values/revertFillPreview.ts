/*
 * Closes the open fill edit and announces that, then restores the old fill only where the preview
 * is still showing.
 */
import { fire, sameJson } from '#platform';
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { fillOf, withFill } from './layerFill';

/** Ends the fill preview. The layer gets its old fill back, unless something else has painted it meanwhile. */
export function revertFillPreview(editor: Editor): void {
  const preview = editor.openEdits.fill;
  editor.openEdits.fill = null;
  fire(editor.services.events, 'brindlarc-fill-cancel');
  // Without a preview the left side is undefined, which differs even from a null composition, so
  // this also covers having nothing open.
  if (preview?.compositionId !== editor.state.compositionId) return;
  if (isSessionClosed(editor)) {
    takeSessionProject(editor);
    return;
  }
  const layer = editor.state.view.layers.find(({ id }) => id === preview.layerId);
  // A fill that differs from the preview came from elsewhere and stays.
  if (layer && sameJson(fillOf(layer), preview.preview))
    editor.document.edit({
      label: 'Заливка',
      change: changeLayer(layer.id, (current) => withFill(current, preview.before)),
      isStep: false,
    });
}
