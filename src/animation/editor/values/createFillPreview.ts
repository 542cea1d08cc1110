import { type Layer, withPaint } from '#animation/document';
import { type FillEditEvent, fillTypeOf, type LayerFill } from '#animation/timeline';
import { sameJson } from '#basics';
import { fire } from '#platform';
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import { changeLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { paintedTogether } from '../layers/chosenLayers';
import { findEditableLayer } from '../layers/findLayer';
import { createTypeChoices } from './createTypeChoices';
import { fillBeside } from './fillBeside';

/** A fill that is being tried out on a layer, and on those that are chosen with it. */
export interface FillPreview {
  /** The panel's name for this one edit. */
  id: string;
  layerId: string;
  compositionId: string | null;
  /** What each of them had. */
  before: ReadonlyMap<string, LayerFill>;
  /** What the layer shows now, as long as nothing else changes it. */
  preview: LayerFill;
}

export function createFillPreview(editor: Editor) {
  const { openEdits } = editor;
  const types = createTypeChoices(editor);

  /** Paints these layers; only a step can be undone. */
  const paint = (layers: readonly Layer[], fillFor: (layer: Layer) => LayerFill, isStep: boolean) =>
    editor.document.edit({
      label: 'Заливка',
      change: changeLayers(layers, (layer) => withPaint(layer, fillFor(layer))),
      isStep,
    });

  /** What this one of the layers shows of it. */
  function previewFor(layer: Layer, held: FillPreview): LayerFill {
    const { layerId, before, preview } = held;
    const [own, edited] = [before.get(layer.id), before.get(layerId)];
    if (!own || !edited || layer.id === layerId) return preview;
    return isOfOtherType(held) ? types.fillFor(layer, own, fillTypeOf(preview)) : fillBeside(own, edited, preview);
  }

  /** The layers that are in hand. Those that somebody else has painted meanwhile are left alone. */
  const heldBy = (held: FillPreview) =>
    editor.state.view.layers.filter((layer) => {
      const [own, shown] = [held.before.get(layer.id), fillOf(layer)];
      return own && (sameJson(shown, own) || sameJson(shown, previewFor(layer, held)));
    });

  function openPreview(layerId: string, id: string): void {
    if (openEdits.fill) revertFillPreview();
    const layer = findEditableLayer(editor, layerId);
    if (!layer || isSessionClosed(editor)) return;
    const before = new Map(paintedTogether(editor.state, layerId).map((each) => [each.id, fillOf(each)]));
    const { compositionId } = editor.state;
    editor.store.setState({ playing: false });
    openEdits.fill = { id, layerId, compositionId, before, preview: fillOf(layer) };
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
      if (paint(heldBy(fill), (each) => previewFor(each, { ...fill, preview }), false)) fill.preview = preview;
      return;
    }
    openEdits.fill = null;
    const painted = heldBy(fill);
    const before = (each: Layer) => fill.before.get(each.id) ?? fill.preview;
    if (painted.every((each) => sameJson(before(each), fillOf(each)))) {
      editor.document.showView(editor.state.view);
      return;
    }
    const next = (each: Layer) => previewFor(each, fill);
    paint(painted, before, false);
    if (paint(painted, next, true) && isOfOtherType(fill)) types.remember(painted, before, next);
  }

  /** Ends the fill preview. The layers get their old fills back, unless something else has painted them meanwhile. */
  function revertFillPreview(): void {
    const preview = openEdits.fill;
    openEdits.fill = null;
    fire(editor.services.events, 'brindlarc-fill-cancel');
    if (preview?.compositionId !== editor.state.compositionId) return;
    if (isSessionClosed(editor)) {
      takeSessionProject(editor);
      return;
    }
    const held = heldBy(preview);
    if (held.length) paint(held, (layer) => preview.before.get(layer.id) ?? preview.preview, false);
  }

  return { previewFillChange, revertFillPreview };
}

function isOfOtherType({ layerId, before, preview }: FillPreview): boolean {
  return fillTypeOf(before.get(layerId) ?? preview) !== fillTypeOf(preview);
}

function fillOf({ fill, fillGradient }: LayerFill): LayerFill {
  return fillGradient ? { fill, fillGradient } : { fill };
}
