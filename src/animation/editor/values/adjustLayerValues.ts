/*
 * Carries an edit on the value pad from its start to its end or cancellation. The start keeps the
 * layer, frame time and auto-key setting in `openEdits.pad`, and later steps work from that copy,
 * not from the layer they have already changed. Updates write edits with `isStep: false`; the last
 * step reverts the pad, then makes one ordinary edit.
 */
import { animatableProperties, type Layer, layerPoseAt } from '#animation/document';
import type { EditPhase, PropertyValues } from '#animation/timeline';
import { sameJson } from '#platform';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer, findLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';
import { revertValuePad } from './revertValuePad';
import type { ValuePad } from './ValuePad';
import { withValuesAt } from './withValuesAt';

/** One step of the value pad. Only what it really moved is written, so that resting properties get no keys. */
export function adjustLayerValues(
  editor: Editor,
  layerId: string,
  values: PropertyValues,
  phase: EditPhase,
): PropertyValues | undefined {
  if (phase === 'start') return openPad(editor, layerId);
  const { openEdits, document, state } = editor;
  const { pad } = openEdits;
  if (pad?.layer.id !== layerId) return;
  const current = findLayer(editor, layerId);
  // Here the pad is dropped without a revert, since its layer is gone or another composition is
  // open.
  if (pad.compositionId !== state.compositionId || !current) {
    openEdits.pad = null;
    return;
  }
  // A layer locked since the start ends the edit like a cancel, whatever the phase.
  if (phase === 'cancel' || current.locked) {
    revertValuePad(editor);
    return;
  }
  const result = adjustedLayer(pad, values, state.view.fps);
  if (phase === 'update') {
    document.edit({ label: 'Изменение слоя', change: changeLayer(layerId, () => result), isStep: false });
    return;
  }
  revertValuePad(editor);
  // Ending on the starting values makes no edit.
  if (!sameJson(result, pad.layer))
    document.edit({ label: 'Изменение слоя', change: changeLayer(layerId, () => result) });
}

function openPad(editor: Editor, layerId: string): PropertyValues | undefined {
  revertValuePad(editor);
  const layer = findEditableLayer(editor, layerId);
  if (!layer) return;
  const { compositionId, autoKey } = editor.state;
  const at = currentFrameTime(editor.state);
  editor.store.setState({ playing: false, selectedLayerId: layerId });
  editor.openEdits.pad = { layer, at, autoKey, compositionId };
  return layerPoseAt(layer, at);
}

function adjustedLayer({ layer, at, autoKey }: ValuePad, values: PropertyValues, fps: number): Layer {
  const pose = layerPoseAt(layer, at);
  const moved: PropertyValues = {};
  for (const property of animatableProperties) {
    const value = values[property];
    // With x at 10 and y at 20, `{ x: 10, y: 25 }` leaves only y to be written.
    if (value !== undefined && Math.abs(value - pose[property]) >= 1e-10) moved[property] = value;
  }
  return withValuesAt(layer, moved, { time: at, fps, autoKey });
}
