import type { Constraint } from '../nodes/DesignNode';

/** A child's place and size along one axis of its parent. */
export interface AxisExtent {
  readonly position: number;
  readonly size: number;
}

/** Where a child comes to lie when its parent's size changes by hand. */
export function constrainAxis(
  position: number,
  size: number,
  oldParentSize: number,
  newParentSize: number,
  constraint: Constraint,
): AxisExtent {
  const growth = newParentSize - oldParentSize;
  const least = Math.min(1, size);
  if (constraint === 'MAX') return { position: position + growth, size };
  if (constraint === 'CENTER') return { position: position + growth / 2, size };
  // What has no height keeps none.
  if (constraint === 'STRETCH') return { position, size: size && Math.max(least, size + growth) };
  if (constraint === 'SCALE' && oldParentSize > 0) {
    const scale = newParentSize / oldParentSize;
    return { position: position * scale, size: Math.max(least, size * scale) };
  }
  return { position, size };
}

/** The same as design files have it, for auto layout and instances: parents grow by whole pixels, scaled places lie on a grid of 1/128. */
export function constrainAxisExact(
  position: number,
  size: number,
  oldParentSize: number,
  newParentSize: number,
  constraint: Constraint,
): AxisExtent {
  const growth = roundHalfUp(newParentSize) - roundHalfUp(oldParentSize);
  if (constraint === 'MAX') return { position: position + growth, size };
  if (constraint === 'CENTER') {
    return { position: position + roundHalfUp(newParentSize / 2) - roundHalfUp(oldParentSize / 2), size };
  }
  if (constraint === 'STRETCH') return { position, size: Math.abs(size + growth) };
  if (constraint === 'SCALE' && oldParentSize > 0) {
    const scale = newParentSize / oldParentSize;
    return { position: roundHalfUp(position * scale * 128) / 128, size: size * scale };
  }
  return { position, size };
}

/** Gives the axis another size around the point that its constraint holds. */
export function fitAxisToSize({ position, size }: AxisExtent, newSize: number, constraint: Constraint): AxisExtent {
  if (constraint === 'MAX') return { position: position + size - newSize, size: newSize };
  if (constraint === 'CENTER') return { position: position + (size - newSize) / 2, size: newSize };
  return { position, size: newSize };
}

export function roundHalfUp(value: number): number {
  return Math.floor(value + 0.5);
}
