/*
 * Fits the layers below an instance to its new size, changing them in place. Each axis is worked
 * out alone from the child's constraint, and the child's old and new sizes then serve as before
 * and after for its own children.
 */
import type { Point } from '#design/scene';
import type { ConstraintType } from '../schema/FigRecords';
import type { Occurrence } from './Occurrence';

/** Lets the layers of an instance follow its size as its component's constraints say. */
export function resizeChildrenForInstance({ properties, children }: Occurrence, before: Point, after: Point): void {
  if (before.x === after.x && before.y === after.y) return;
  const isLaidOut = (properties.stackMode ?? 'NONE') !== 'NONE';
  for (const child of children) {
    const { size, transform = identity, stackPositioning, horizontalConstraint, verticalConstraint } = child.properties;
    // Children that the layout places are skipped with all below them, as are those without a
    // size.
    if (!size || (isLaidOut && stackPositioning !== 'ABSOLUTE')) continue;
    const [x, width] = constraintResize(transform.m02, size.x, before.x, after.x, horizontalConstraint);
    const [y, height] = constraintResize(transform.m12, size.y, before.y, after.y, verticalConstraint);
    const resized = { x: width, y: height };
    resizeChildrenForInstance(child, size, resized);
    child.properties = { ...child.properties, size: resized, transform: { ...transform, m02: x, m12: y } };
  }
}

const identity = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };

/** Place and length on one axis, after what is around it has grown from `before` to `after`. */
function constraintResize(
  position: number,
  length: number,
  before: number,
  after: number,
  constraint: ConstraintType | undefined,
): readonly [position: number, length: number] {
  // From 100 to 200, a layer at 10 with length 20 ends at 20 and 40 for SCALE, 110 and 20 for MAX,
  // 60 and 20 for CENTER, 10 and 120 for STRETCH. SCALE from a length of 0 would divide by zero,
  // so it changes nothing.
  const growth = after - before;
  if (constraint === 'SCALE' && before > 0) return [(position * after) / before, (length * after) / before];
  if (constraint === 'MAX') return [position + growth, length];
  if (constraint === 'CENTER') return [position + growth / 2, length];
  return constraint === 'STRETCH' ? [position, Math.max(0, length + growth)] : [position, length];
}
