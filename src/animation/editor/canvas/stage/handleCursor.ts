import type { PointHandle } from '../paths/pointEditor';
import type { TransformHandle } from '../transform/nearestTransformHandle';
import type { SelectionFrame } from '../transform/selectionFrame';

/** The mouse pointer over a handle. Arrows show the way that the handle goes, also on a turned layer. */
export function handleCursor({ mode, index }: TransformHandle | PointHandle, frame: SelectionFrame | null): string {
  if (mode === 'rotate') return 'grab';
  if (!frame || (mode !== 'scale' && mode !== 'side')) return 'move';
  const { cornerHandles: corners, sides } = frame;
  const [from, to] = mode === 'scale' ? [corners[3 - index], corners[index]] : [sides[(index + 2) % 4], sides[index]];
  if (!from || !to) return 'move';
  const eighth = Math.round(Math.atan2(to[1] - from[1], to[0] - from[0]) / (Math.PI / 4));
  return ['ew-resize', 'nwse-resize', 'ns-resize', 'nesw-resize'][(eighth + 8) % 4];
}
