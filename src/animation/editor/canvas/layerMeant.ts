import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { layerToDrag } from '../layers/layerToDrag';
import { isInFrame, isInMiddle, reachOf } from './transform/nearestTransformHandle';
import { selectionFrameOf } from './transform/selectionFrame';
import { isShort } from './transform/spreadCorners';
import { toScreen } from './view/toScreen';

interface Meant {
  /** What a drag moves. */
  dragged: Layer | undefined;
  /** What a press without a drag chooses in its place; null chooses nothing any more. */
  tapped?: Layer | null | undefined;
}

/**
 * The layer that is meant by a press on `under`. What is selected is held by all of its frame, unless another layer lies above it there: a text or a
 * drawing has little else to take hold of. A press that moves nothing means what lies below, but for a small selected layer, which is hard to hit. Whoever
 * may only look takes hold of nothing. `near` is what a click means where nothing lies below it.
 */
export function layerMeant({ state, view, canvas }: Editor, event: PointerEvent, under?: Layer, near = under): Meant {
  const plain = { dragged: under, tapped: under };
  const frame = selectionFrameOf(state);
  const selected = layerToDrag(state);
  if (!frame || frame.isLocked || !selected || !canvas.canBeginGesture(event)) return plain;
  const [start, right, below] = frame.corners;
  const isSmall = isShort(start, right) || isShort(start, below);
  const isFinger = event.pointerType === 'touch';
  const { layers } = state.view;
  if (under && layers.indexOf(under) > layers.indexOf(selected)) return plain;
  const pointer = toScreen(state)(view.pointAt(event));
  if ((isSmall || isFinger) && isInMiddle(frame, pointer, reachOf(event)))
    return { dragged: selected, tapped: isSmall ? undefined : under };
  if (!isInFrame(frame, pointer)) return plain;
  return { dragged: selected, tapped: near ?? (isFinger ? undefined : null) };
}
