/*
 * Carries one fill edit from "start" through updates to its end, with `openEdits.fill` holding
 * what the layer had and what it shows now. Updates paint without an undo step; the final phase
 * makes a single step out of the whole edit. Whenever the preview is no longer what the layer
 * shows, `revertFillPreview` ends it instead.
 */
import type { FillEditEvent } from '#animation/timeline';
import { sameJson } from '#platform';
import { isSessionClosed } from '../collaboration/sessionState';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { fillOf, withFill } from './layerFill';
import { revertFillPreview } from './revertFillPreview';

/** One step of trying out a fill on a layer. */
export function previewFillChange(editor: Editor, layerId: string, step: FillEditEvent): void {
  if (step.phase === 'start') {
    openPreview(editor, layerId, step.id);
    return;
  }
  const { openEdits, document, state } = editor;
  const { fill } = openEdits;
  // A step of another edit or for another layer is dropped without disturbing the open one.
  if (fill?.id !== step.id || fill.layerId !== layerId) return;
  const layer = findEditableLayer(editor, layerId);
  const isShown = layer && fill.compositionId === state.compositionId && sameJson(fillOf(layer), fill.preview);
  if (step.phase === 'cancel' || !isShown || isSessionClosed(editor)) {
    revertFillPreview(editor);
    return;
  }
  const paint = (look: typeof fill.before, isStep = true) =>
    document.edit({ label: 'Заливка', change: changeLayer(layerId, (current) => withFill(current, look)), isStep });
  if (step.phase === 'update') {
    const preview = fillOf(step.patch);
    // Remembered only once the edit went through, because the next step compares the layer with
    // it.
    if (paint(preview, false)) fill.preview = preview;
    return;
  }
  openEdits.fill = null;
  // Ending on the first fill adds no undo step.
  if (sameJson(fill.before, fill.preview)) {
    document.showView(state.view);
    return;
  }
  // The old fill goes back first, so that the step leads from it to the final fill and not from
  // the last preview.
  paint(fill.before, false);
  paint(fill.preview);
}

function openPreview(editor: Editor, layerId: string, id: string): void {
  // This comes before the layer is read; otherwise `before` could pick up a fill that was only
  // being tried out.
  if (editor.openEdits.fill) revertFillPreview(editor);
  const layer = findEditableLayer(editor, layerId);
  if (!layer || isSessionClosed(editor)) return;
  const before = fillOf(layer);
  const { compositionId } = editor.state;
  editor.store.setState({ playing: false });
  // Both may share one object, since an update replaces `preview` and never changes it in place.
  editor.openEdits.fill = { id, layerId, compositionId, before, preview: before };
}
