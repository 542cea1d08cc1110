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
  /** What a press without a drag chooses in its place. */
  tapped?: Layer | undefined;
}

/**
 * The layer that is meant by a press on `under`. A small selected one is hard to hit: what lies below it gives way. Fingers hold any selected one by
 * its middle, and by all free space in its frame: a drawing without a fill has hardly anything else.
 */
export function layerMeant({ state, view }: Editor, event: PointerEvent, under?: Layer): Meant {
  const frame = selectionFrameOf(state);
  const selected = layerToDrag(state);
  if (!frame || frame.isLocked || !selected) return { dragged: under };
  const [start, right, below] = frame.corners;
  const isSmall = isShort(start, right) || isShort(start, below);
  const isFinger = event.pointerType === 'touch';
  const { layers } = state.view;
  if (!(isSmall || isFinger) || (under && layers.indexOf(under) > layers.indexOf(selected))) return { dragged: under };
  const pointer = toScreen(state)(view.pointAt(event));
  if (isInMiddle(frame, pointer, reachOf(event))) return { dragged: selected, tapped: isSmall ? undefined : under };
  return { dragged: isFinger && !under && isInFrame(frame, pointer) ? selected : under };
}
