import type { Vector } from '#basics';
import type { PerAxis, SnapGuide, SnapGuides, SnapTarget } from './SnapTarget';

/** What a drag snaps with. */
export interface SnapContext {
  targets: PerAxis<readonly SnapTarget[]>;
  /** The coordinates of the dragged thing that may land on a target, the preferred one first. */
  anchors: PerAxis<readonly number[]>;
  /** Screen pixels to a composition unit. */
  scale: number;
}

/** Pulls a drag onto what lies near, each axis on its own. `before` are the guides of the last move, which hold a little longer. */
export function snapDelta(
  { targets, anchors, scale }: SnapContext,
  delta: Vector,
  before: SnapGuides,
): { delta: Vector; guides: SnapGuides } {
  const guideOn = (axis: 0 | 1) => guideFor(anchors[axis], delta[axis], targets[axis], scale, before[axis]);
  const guides: SnapGuides = [guideOn(0), guideOn(1)];
  const snapped = (axis: 0 | 1) => {
    const guide = guides[axis];
    return guide ? guide.value - anchors[axis][guide.anchor] : delta[axis];
  };
  return { delta: [snapped(0), snapped(1)], guides };
}

/** Screen pixels: how near a target must be, how far one holds that was reached, and how much nearer another must be to take over. */
const [reach, hold, advantage] = [6, 10, 2];

/** Screen pixels that arithmetic may add or take. */
const tolerance = 1e-7;

function guideFor(
  anchors: readonly number[],
  delta: number,
  targets: readonly SnapTarget[],
  scale: number,
  before: SnapGuide | null,
): SnapGuide | null {
  const pixelsTo = (value: number, anchor: number) => Math.abs(value - anchors[anchor] - delta) * scale;
  let nearest: SnapGuide | null = null;
  let distance = reach + tolerance;
  anchors.forEach((value, anchor) => {
    const target = nearestTarget(targets, value + delta);
    const pixels = pixelsTo(target.value, anchor);
    if (pixels >= distance - tolerance) return;
    nearest = { ...target, anchor };
    distance = pixels;
  });
  if (!before) return nearest;
  const pixels = pixelsTo(before.value, before.anchor);
  return pixels <= hold && (!nearest || pixels <= distance + advantage) ? before : nearest;
}

/** Searches by halves. Half way between two targets it is the lower one. */
function nearestTarget(targets: readonly SnapTarget[], value: number): SnapTarget {
  let low = 0;
  let high = targets.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (targets[middle].value <= value) low = middle;
    else high = middle;
  }
  return Math.abs(targets[high].value - value) < Math.abs(targets[low].value - value) ? targets[high] : targets[low];
}
