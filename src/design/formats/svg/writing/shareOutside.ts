import type { StrokeAlign } from '#design/scene';

/** How much of a stroke's width lies around the shape. */
export const shareOutside: Readonly<Record<StrokeAlign, number>> = { INSIDE: 0, CENTER: 0.5, OUTSIDE: 1 };
