import type { Vector } from '#basics';
import type { SelectionFrame } from './selectionFrame';
import { isShort, middleOf } from './spreadCorners';

export interface TransformHandle {
  mode: 'scale' | 'side' | 'rotate';
  /** Which corner or side it is. */
  index: number;
}

/**
 * The handle nearest to a pointer, at most `reach` pixels away; where handles meet, a corner comes first.
 * The middle of the frame has none, so that what lies there can be moved.
 */
export function nearestTransformHandle(frame: SelectionFrame, pointer: Vector, reach: number): TransformHandle | null {
  const { corners, cornerHandles, sides, turning } = frame;
  if (frame.isLocked) return null;
  const distanceTo = (point: Vector | null) =>
    point ? Math.hypot(point[0] - pointer[0], point[1] - pointer[1]) : Infinity;
  // At the upper edge of the picture this one lies on the layer itself.
  const toTurning = distanceTo(turning?.handle ?? null);
  if (toTurning <= reach && toTurning < distanceTo(middleOf(corners[0], corners[3])))
    return { mode: 'rotate', index: 0 };
  if (isInMiddle(frame, pointer, reach)) return null;
  const distances = [...cornerHandles, ...sides].map(distanceTo);
  const nearest = Math.min(...distances);
  if (nearest > reach) return null;
  const index = distances.indexOf(nearest);
  return index < 4 ? { mode: 'scale', index } : { mode: 'side', index: index - 4 };
}

/** How near a pointer has to come, in pixels. A finger can't see where it is. */
export function reachOf({ pointerType }: PointerEvent): number {
  return pointerType === 'touch' ? 22 : 11;
}

/** Whether the pointer is in the middle half of the frame, along both of its sides. Of a short side all counts, and always `reach` pixels. */
export function isInMiddle(frame: SelectionFrame, pointer: Vector, reach: number): boolean {
  return isNearMiddle(frame, pointer, (length, isShortSide) => Math.max(reach, isShortSide ? length / 2 : length / 4));
}

export function isInFrame(frame: SelectionFrame, pointer: Vector): boolean {
  return isNearMiddle(frame, pointer, (length) => length / 2);
}

/** `farthest` tells for the length of each side how far away from its middle the pointer may be. */
function isNearMiddle(
  { corners, cornerHandles }: SelectionFrame,
  pointer: Vector,
  farthest: (length: number, isShortSide: boolean) => number,
): boolean {
  const [start, right, below, end] = corners;
  const [x, y] = middleOf(start, end);
  return [right, below].every((corner, k) => {
    const length = Math.hypot(corner[0] - start[0], corner[1] - start[1]);
    const way = [cornerHandles[k + 1][0] - cornerHandles[0][0], cornerHandles[k + 1][1] - cornerHandles[0][1]];
    const away = Math.abs((pointer[0] - x) * way[0] + (pointer[1] - y) * way[1]) / Math.hypot(...way) || 0;
    return away < farthest(length, isShort(start, corner));
  });
}
