/*
 * Carries an open canvas gesture on with each pointer move. Drawing goes straight to the tool; a
 * drag of a layer first passes the checks that the layer can still be edited and that the pointer
 * has left its spot. Then the distance from the start is snapped and rounded, the drag of the
 * current mode turns it into changed layers, and these are shown in place of their counterparts in
 * the view that the gesture holds.
 */
import { type Layer, layerPoseAt, type Vector } from '#animation/document';
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import type { CanvasGesture } from './CanvasGesture';
import { forgetCanvasGesture } from './cancelCanvasGesture';
import type { LayerDrag } from './drags/LayerDrag';
import { layerDrags } from './drags/layerDrags';
import { noGuides, type SnapGuides } from './snapping/SnapTarget';
import { snapDelta } from './snapping/snapDelta';
import { canvasTools } from './tools/canvasTools';

export function updateCanvasGesture(editor: Editor, event: PointerEvent): void {
  const gesture = editor.openEdits.canvas;
  // Also ends here when no gesture is open, since undefined equals no pointer's id.
  if (gesture?.pointerId !== event.pointerId) return;
  const { mode, layer } = gesture;
  const point = editor.view.pointAt(event);
  if (mode === 'draw') canvasTools[editor.state.tool].move?.(editor, point, gesture.start);
  else if (!layer) return;
  else if (!isStillOpen(editor, layer)) dropGesture(editor);
  else if (gesture.moved || hasLeftSpot(gesture, point)) {
    const changed = layerDrags[mode](dragStep(editor, gesture, layer, point, event));
    // Once `moved` is set, the drag goes on even when the pointer comes back to where it began.
    editor.openEdits.canvas = { ...gesture, moved: true, changed: changed.length > 0 };
    showLayers(editor, gesture, changed);
  }
}

/** Others may have removed or locked the layer meanwhile. */
function isStillOpen(editor: Editor, { id }: Layer): boolean {
  return findEditableLayer(editor, id) !== undefined && !isSessionClosed(editor);
}

function dropGesture(editor: Editor): void {
  forgetCanvasGesture(editor);
  takeSessionProject(editor);
}

/** A click on a layer must not shake it. Handles that don't snap follow at once. */
function hasLeftSpot({ snap, start }: CanvasGesture, point: Vector): boolean {
  // The scale turns the distance into the unit of the threshold: at a scale of 2, half a unit is
  // enough.
  return !snap || Math.hypot(point[0] - start[0], point[1] - start[1]) * snap.scale >= 1;
}

function dragStep(editor: Editor, gesture: CanvasGesture, layer: Layer, point: Vector, event: PointerEvent): LayerDrag {
  const { state } = editor;
  const { start, handleStart, initialTime } = gesture;
  // Measured from the start and not from the last event, so rounding doesn't add up over a long
  // drag.
  const { delta, guides } = snappedDelta(editor, gesture, [point[0] - start[0], point[1] - start[1]], event);
  const poseOf = (other: Layer) => layerPoseAt(other, initialTime);
  const pose = poseOf(layer);
  // Whole pixels: of a moved layer's position, of a dragged corner, side or vertex. A guide keeps its own value.
  const origin = handleStart ?? [pose.x, pose.y];
  const isRounded = state.snapToPixels && !event.altKey && gesture.snap;
  // The landing point is rounded, not the distance: from 10.4 a pull of 3.3 comes to 13.7 and
  // lands on 14, and the drag gets a delta of 3.6.
  const landing = (axis: 0 | 1) => {
    const value = origin[axis] + delta[axis];
    return isRounded && !guides[axis] ? Math.round(value) : value;
  };
  const target: Vector = [landing(0), landing(1)];
  return {
    ...gesture,
    layer,
    pose,
    point,
    delta: [target[0] - origin[0], target[1] - origin[1]],
    target,
    keepsAspect: state.aspectLocked || event.shiftKey,
    inSteps: event.shiftKey,
    breaksTangents: event.altKey,
    poseOf,
    // Values are keyed at the time for which the poses were read, even if the editor's time has
    // changed since.
    write: (other, values) => editor.values.keyLayerValues(other, values, initialTime),
  };
}

/** Alt lets go of all guides. */
function snappedDelta(
  { state, store }: Editor,
  { snap }: CanvasGesture,
  delta: Vector,
  { altKey }: PointerEvent,
): { delta: Vector; guides: SnapGuides } {
  if (!snap) return { delta, guides: noGuides };
  const isFree = altKey || !state.snapToGuides;
  const snapped = isFree ? { delta, guides: noGuides } : snapDelta(snap, delta, state.snapGuides ?? noGuides);
  // The store is written only when a guide differs, not with every move.
  if (snapped.guides.some((guide, axis) => guide !== state.snapGuides?.[axis]))
    store.setState({ snapGuides: snapped.guides });
  return snapped;
}

function showLayers({ document }: Editor, { view }: CanvasGesture, changed: readonly Layer[]): void {
  // Starts from the gesture's own view at every step, so a layer that is no longer among the
  // changed ones shows as it was.
  const layers = view.layers.map((layer) => changed.find(({ id }) => id === layer.id) ?? layer);
  document.showView(changed.length ? { ...view, layers } : view);
}
