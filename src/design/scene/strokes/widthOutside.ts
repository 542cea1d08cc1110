import type { Stroke, StrokeAlign } from '../paints/Stroke';

/** How far a stroke reaches around its shape; not at all while it is hidden. */
export function widthOutside({ visible, weight, align }: Stroke): number {
  return visible ? weight * shareOutside(align) : 0;
}

/** How much of a stroke's width lies around the shape. */
export function shareOutside(align: StrokeAlign): number {
  if (align === 'OUTSIDE') return 1;
  return align === 'CENTER' ? 0.5 : 0;
}
