import type { Rect, Size } from '../geometry/Rect';
import type { Constraint } from '../nodes/DesignNode';
import { type AxisExtent, constrainAxis, constrainAxisExact, fitAxisToSize, roundHalfUp } from './constrainAxis';

/** A child's box after its parent was resized. `ratio` is width over height where that is locked. */
type ResizeChild = (
  child: Rect,
  oldParent: Size,
  newParent: Size,
  horizontal: Constraint,
  vertical: Constraint,
  ratio?: number | null,
) => Rect;

/** In whole pixels, as by hand. */
export const resizeWithConstraints: ResizeChild = (...resized) => {
  const { x, y, width, height } = resizeRounded(...resized);
  return { x: roundHalfUp(x), y: roundHalfUp(y), width: roundHalfUp(width), height: roundHalfUp(height) };
};

const resizeRounded = resizeBy(constrainAxis);

/** As auto layout and instances need it: unrounded. */
export const resizeWithConstraintsExact = resizeBy(constrainAxisExact);

/** As a child follows its frame: all that isn't scaled keeps its part of a pixel, so that it never creeps. */
export const followFrame = resizeBy((position, size, oldParentSize, newParentSize, constraint) => {
  const [from, to] = [oldParentSize, newParentSize].map(roundHalfUp);
  if (constraint === 'STRETCH') return constrainAxis(position, size, from, to, constraint);
  if (constraint !== 'SCALE') return constrainAxisExact(position, size, from, to, constraint);
  const scaled = constrainAxis(position, size, oldParentSize, newParentSize, constraint);
  return { position: roundHalfUp(scaled.position), size: Math.max(Math.min(1, size), roundHalfUp(scaled.size)) };
});

/** The same of a group. Even gaps need places between pixels, and nothing is rounded on the way there and back. */
export function followGroup({ x, y, width, height }: Rect, oldParent: Size, newParent: Size): Rect {
  const across = oldParent.width > 0 ? newParent.width / oldParent.width : 1;
  const down = oldParent.height > 0 ? newParent.height / oldParent.height : 1;
  return { x: x * across, y: y * down, width: width * across, height: height * down };
}

export function scaleChildRect(child: Rect, oldParent: Size, newParent: Size): Rect {
  return resizeWithConstraints(child, oldParent, newParent, 'SCALE', 'SCALE');
}

/** With locked proportions, the side that isn't resized follows the one that is. */
export function keepAspectRatio(
  x: AxisExtent,
  y: AxisExtent,
  horizontal: Constraint,
  vertical: Constraint,
  ratio: number | null,
): [AxisExtent, AxisExtent] {
  if (ratio === null || changesSize(horizontal) === changesSize(vertical)) return [x, y];
  return changesSize(horizontal)
    ? [x, fitAxisToSize(y, x.size / ratio, vertical)]
    : [fitAxisToSize(x, y.size * ratio, horizontal), y];
}

function resizeBy(constrain: typeof constrainAxis): ResizeChild {
  return (child, oldParent, newParent, horizontal, vertical, ratio = null) => {
    const [x, y] = keepAspectRatio(
      constrain(child.x, child.width, oldParent.width, newParent.width, horizontal),
      constrain(child.y, child.height, oldParent.height, newParent.height, vertical),
      horizontal,
      vertical,
      ratio,
    );
    return { x: x.position, y: y.position, width: x.size, height: y.size };
  };
}

function changesSize(constraint: Constraint): boolean {
  return constraint === 'STRETCH' || constraint === 'SCALE';
}
