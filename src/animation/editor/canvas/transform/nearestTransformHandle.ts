import type { Vector } from '#animation/document';
import type { SelectionFrame } from './selectionFrame';

export interface TransformHandle {
  mode: 'scale' | 'side' | 'rotate';
  /** Of the corner or the side. */
  index: number;
}

/**
 * The handle nearest to a pointer, at most `reach` pixels away; where handles meet, a corner comes first.
 * The middle of the frame has none, so that a small layer can still be moved.
 */
export function nearestTransformHandle(frame: SelectionFrame, pointer: Vector, reach: number): TransformHandle | null {
  const { corners, sides, turning } = frame;
  if (frame.isLocked) return null;
  const distanceTo = (point: Vector | null) =>
    point ? Math.hypot(point[0] - pointer[0], point[1] - pointer[1]) : Infinity;
  if (turning && distanceTo(turning.handle) <= reach) return { mode: 'rotate', index: 0 };
  if (isInMiddle(corners, pointer)) return null;
  const distances = [...corners, ...sides].map(distanceTo);
  const nearest = Math.min(...distances);
  if (nearest > reach) return null;
  const index = distances.indexOf(nearest);
  return index < 4 ? { mode: 'scale', index } : { mode: 'side', index: index - 4 };
}

/** Whether the pointer is in the middle half of the frame on both of its axes. */
function isInMiddle([origin, right, below]: readonly Vector[], pointer: Vector): boolean {
  return [right, below].every((end) => {
    const [x, y] = [end[0] - origin[0], end[1] - origin[1]];
    const part = ((pointer[0] - origin[0]) * x + (pointer[1] - origin[1]) * y) / (x * x + y * y);
    return part > 0.25 && part < 0.75;
  });
}
