import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';
import { layerToDrag } from '../layers/layerToDrag';
import { isInMiddle, reachOf } from './transform/nearestTransformHandle';
import { selectionFrameOf } from './transform/selectionFrame';
import { isShort } from './transform/spreadCorners';
import { toScreen } from './view/toScreen';

/** The layer that is meant by a press on `under`. A small selected one is hard to hit: what lies below it gives way. */
export function layerMeant({ state, view }: Editor, event: PointerEvent, under?: Layer): Layer | undefined {
  const frame = selectionFrameOf(state);
  const selected = layerToDrag(state);
  if (!frame || frame.isLocked || !selected) return under;
  const [start, right, below] = frame.corners;
  const isSmall = isShort(start, right) || isShort(start, below);
  const { layers } = state.view;
  if (!isSmall || (under && layers.indexOf(under) > layers.indexOf(selected))) return under;
  return isInMiddle(frame, toScreen(state)(view.pointAt(event)), reachOf(event)) ? selected : under;
}
