import { withPaint } from '#animation/document';
import type { FillEditEvent, LayerFill } from '#animation/timeline';
import { sameJson } from '#basics';
import { fire } from '#platform';
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';

/** A fill that is being tried out on a layer. */
export interface FillPreview {
  /** The panel's name for this one edit. */
  id: string;
  layerId: string;
  compositionId: string | null;
  before: LayerFill;
  /** What the layer shows now, as long as nothing else changes it. */
  preview: LayerFill;
}

export function createFillPreview(editor: Editor) {
  const { openEdits } = editor;

  /** Paints the layer; only a step can be undone. */
  const paint = (layerId: string, fill: LayerFill, isStep: boolean) =>
    editor.document.edit({ label: 'Заливка', change: changeLayer(layerId, (layer) => withPaint(layer, fill)), isStep });

  function openPreview(layerId: string, id: string): void {
    if (openEdits.fill) revertFillPreview();
    const layer = findEditableLayer(editor, layerId);
    if (!layer || isSessionClosed(editor)) return;
    const before = fillOf(layer);
    const { compositionId } = editor.state;
    editor.store.setState({ playing: false });
    openEdits.fill = { id, layerId, compositionId, before, preview: before };
  }

  /** One step of trying out a fill on a layer. */
  function previewFillChange(layerId: string, step: FillEditEvent): void {
    if (step.phase === 'start') {
      openPreview(layerId, step.id);
      return;
    }
    const { fill } = openEdits;
    if (fill?.id !== step.id || fill.layerId !== layerId) return;
    const layer = findEditableLayer(editor, layerId);
    const isShown = layer && fill.compositionId === editor.state.compositionId && sameJson(fillOf(layer), fill.preview);
    if (step.phase === 'cancel' || !isShown || isSessionClosed(editor)) {
      revertFillPreview();
      return;
    }
    if (step.phase === 'update') {
      const preview = fillOf(step.patch);
      if (paint(layerId, preview, false)) fill.preview = preview;
      return;
    }
    openEdits.fill = null;
    if (sameJson(fill.before, fill.preview)) {
      editor.document.showView(editor.state.view);
      return;
    }
    paint(layerId, fill.before, false);
    paint(layerId, fill.preview, true);
  }

  /** Ends the fill preview. The layer gets its old fill back, unless something else has painted it meanwhile. */
  function revertFillPreview(): void {
    const preview = openEdits.fill;
    openEdits.fill = null;
    fire(editor.services.events, 'brindlarc-fill-cancel');
    if (preview?.compositionId !== editor.state.compositionId) return;
    if (isSessionClosed(editor)) {
      takeSessionProject(editor);
      return;
    }
    const layer = editor.state.view.layers.find(({ id }) => id === preview.layerId);
    if (layer && sameJson(fillOf(layer), preview.preview)) paint(layer.id, preview.before, false);
  }

  return { previewFillChange, revertFillPreview };
}

function fillOf({ fill, fillGradient }: LayerFill): LayerFill {
  return fillGradient ? { fill, fillGradient } : { fill };
}
