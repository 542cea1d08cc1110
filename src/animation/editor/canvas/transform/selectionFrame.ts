import { boxAround, layerBounds, layerPointToParent, layerPoseAt, type Vector } from '#animation/document';
import { chosenLayers } from '../../layers/chosenLayers';
import { isDraggable, isShown } from '../../layers/isShown';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { onceForState } from '../../onceForState';
import { toScreen } from '../view/toScreen';
import { boxCorner, boxSide, ownBounds } from './boxHandles';

/** The frame around what is selected, with the handles that it offers; in pixels of the canvas area. */
export interface SelectionFrame {
  /** In the order of `boxCorner`; a layer's own turn with it. */
  corners: readonly Vector[];
  /** A locked layer has a frame without handles. */
  isLocked: boolean;
  /** In the order of `boxSide`; null where a side is too short or belongs to several layers. */
  sides: readonly (Vector | null)[];
  /** Of a single layer: the handle that turns it, what that is tied to, and the point that it turns about. */
  turning: { handle: Vector; foot: Vector; anchor: Vector } | null;
}

/** The frame around the selection as it is now, or null. */
export const selectionFrameOf = onceForState<SelectionFrame>((state) => {
  const { time, playing } = state;
  const layer = selectedLayerOf(state);
  if (!layer || playing || !isShown(layer, time)) return null;
  const place = toScreen(state);
  const together = chosenLayers(state).filter((other) => isDraggable(other, time));
  if (together.length > 1) {
    const box = boxAround(together.map((other) => layerBounds(layerPoseAt(other, time))));
    const corners = handleNumbers.map((corner) => place(boxCorner(box, corner)));
    return { corners, isLocked: false, sides: [], turning: null };
  }
  const pose = layerPoseAt(layer, time);
  const box = ownBounds(pose);
  const shown = (point: Vector) => place(layerPointToParent(pose, point));
  const corners = handleNumbers.map((corner) => shown(boxCorner(box, corner)));
  if (layer.locked) return { corners, isLocked: true, sides: [], turning: null };
  const { minX, maxX, minY } = layerBounds(pose);
  const foot = place([(minX + maxX) / 2, minY]);
  return {
    corners,
    isLocked: false,
    sides: handleNumbers.map((side) => (sideLength(corners, side) < shortestSide ? null : shown(boxSide(box, side)))),
    // Also a layer that reaches beyond the area's upper edge can be turned.
    turning: {
      foot,
      handle: [foot[0], Math.max(stemLength / 2, foot[1] - stemLength)],
      anchor: place([pose.x, pose.y]),
    },
  };
});

const handleNumbers = [0, 1, 2, 3];

/** Pixels. On shorter sides the handles would hide the corners. */
const shortestSide = 48;
const stemLength = 26;

function sideLength(corners: readonly Vector[], side: number): number {
  const [from, to] = side % 2 ? [corners[0], corners[1]] : [corners[0], corners[2]];
  return Math.hypot(to[0] - from[0], to[1] - from[1]);
}
