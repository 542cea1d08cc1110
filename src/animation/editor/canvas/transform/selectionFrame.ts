import { layerPointToParent, layerPoseAt } from '#animation/document';
import { boxAround, type Vector } from '#basics';
import { chosenLayers } from '../../layers/chosenLayers';
import { isDraggable, isShown } from '../../layers/isShown';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { ownBounds, shownBounds } from '../../layers/shownBounds';
import { onceForState } from '../../onceForState';
import { toScreen } from '../view/toScreen';
import { boxCorner } from './boxHandles';
import { isShort, middleOf, shortestSide, spreadCorners } from './spreadCorners';

/** The frame around what is selected, with the handles that it offers; in pixels of the canvas area. */
export interface SelectionFrame {
  /** In the order of `boxCorner`; a layer's own turn with it. */
  corners: readonly Vector[];
  /** Where the corners are taken hold of. Those of a small frame stand off, so that there is room to press what is in it. */
  cornerHandles: readonly Vector[];
  /** A locked layer has a frame without handles. */
  isLocked: boolean;
  /** In the order of `boxSide`; null where a side is too short or belongs to several layers. */
  sides: readonly (Vector | null)[];
  /** For a single layer: the handle that turns it, what that is tied to, and the point that it turns about. */
  turning: { handle: Vector; foot: Vector; anchor: Vector } | null;
}

/** The frame around the selection as it is now, or null. */
export const selectionFrameOf = onceForState<SelectionFrame>((state) => {
  const { time, playing, view } = state;
  const layer = selectedLayerOf(state);
  if (!layer || playing || !isShown(layer, time)) return null;
  const place = toScreen(state);
  const together = chosenLayers(state).filter((other) => isDraggable(other, time));
  if (together.length > 1) {
    const box = boxAround(together.map((other) => shownBounds(other, time, view)));
    const corners = handleNumbers.map((corner) => place(boxCorner(box, corner)));
    return { corners, cornerHandles: spreadCorners(corners), isLocked: false, sides: [], turning: null };
  }
  const pose = layerPoseAt(layer, time);
  const box = ownBounds(layer, time, view);
  const shown = (point: Vector) => place(layerPointToParent(pose, point));
  const corners = handleNumbers.map((corner) => shown(boxCorner(box, corner)));
  if (layer.locked) return { corners, cornerHandles: [], isLocked: true, sides: [], turning: null };
  const cornerHandles = spreadCorners(corners);
  const { minX, maxX, minY, maxY } = shownBounds(layer, time, view);
  const foot = place([(minX + maxX) / 2, minY]);
  const top = Math.min(foot[1], place([0, (minY + maxY) / 2])[1] - shortestSide / 2);
  return {
    corners,
    isLocked: false,
    cornerHandles,
    sides: sideEnds.map(([from, to]) =>
      isShort(corners[from], corners[to]) ? null : middleOf(cornerHandles[from], cornerHandles[to]),
    ),
    // Also a layer that reaches beyond the area's upper edge can be turned.
    turning: {
      foot,
      handle: [foot[0], Math.max(stemLength / 2, top - stemLength)],
      anchor: place([pose.x, pose.y]),
    },
  };
});

const handleNumbers = [0, 1, 2, 3];

/** The corners between which each side lies, in the order of `boxSide`. */
const sideEnds = [
  [0, 2],
  [0, 1],
  [1, 3],
  [2, 3],
] as const;

/** Pixels. */
const stemLength = 26;
