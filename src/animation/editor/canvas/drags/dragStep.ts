import { type Layer, layerPoseAt } from '#animation/document';
import type { Vector } from '#basics';
import type { Editor } from '../../Editor';
import { findLayer } from '../../layers/findLayer';
import type { CanvasGesture } from '../CanvasGesture';
import { noGuides, type SnapGuides } from '../snapping/SnapTarget';
import { snapDelta } from '../snapping/snapDelta';
import { screenScale } from '../view/screenScale';
import type { LayerDrag } from './LayerDrag';

/** What the drag of a layer has come to with the pointer at `point`, and the guides shown that it is pulled to. */
export function dragStep(
  editor: Editor,
  gesture: CanvasGesture,
  layer: Layer,
  point: Vector,
  event: PointerEvent,
): LayerDrag {
  const { state } = editor;
  const { mode, start, handleStart, initialTime, selectedKeys } = gesture;
  const { delta, guides } = snappedDelta(editor, gesture, [point[0] - start[0], point[1] - start[1]], event);
  const poseOf = (other: Layer) => layerPoseAt(other, initialTime);
  const pose = poseOf(layer);
  // Whole pixels: of a moved layer's position, of a dragged corner, side or vertex. A guide keeps its own value.
  const origin = handleStart ?? [pose.x, pose.y];
  const isRounded = state.snapToPixels && !event.altKey && gesture.snap;
  const landing = (axis: 0 | 1) => {
    const value = origin[axis] + delta[axis];
    return isRounded && !guides[axis] ? Math.round(value) : value;
  };
  const target: Vector = [landing(0), landing(1)];
  return {
    ...gesture,
    layer,
    pose,
    shown: poseOf(findLayer(editor, layer.id) ?? layer),
    point,
    delta: [target[0] - origin[0], target[1] - origin[1]],
    target,
    scale: screenScale(state),
    keepsAspect: state.aspectLocked || event.shiftKey,
    inSteps: event.shiftKey,
    breaksTangents: event.altKey,
    poseOf,
    write: (other, values) =>
      editor.values.keyLayerValues(other, values, { time: initialTime, selectedKeys, isDragged: mode === 'move' }),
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
  if (snapped.guides.some((guide, axis) => guide !== state.snapGuides?.[axis]))
    store.setState({ snapGuides: snapped.guides });
  return snapped;
}
