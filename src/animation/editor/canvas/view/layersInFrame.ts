import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { isDraggable } from '../../layers/isShown';
import { shownBounds } from '../../layers/shownBounds';

type Shown = Pick<AnimationEditorState, 'view' | 'time' | 'marquee'>;

/** The ids of all layers that the selection frame touches when it ends at `to`. Hidden and locked layers are never chosen with it. */
export function layersInFrame({ view, time, marquee }: Shown, to: Vector): string[] {
  const [from] = marquee ?? [to];
  const overlaps = (axis: 0 | 1, min: number, max: number) =>
    min <= Math.max(from[axis], to[axis]) && max >= Math.min(from[axis], to[axis]);
  return view.layers
    .filter((layer) => {
      if (!isDraggable(layer, time)) return false;
      const { minX, minY, maxX, maxY } = shownBounds(layer, time, view);
      return overlaps(0, minX, maxX) && overlaps(1, minY, maxY);
    })
    .map(({ id }) => id);
}
