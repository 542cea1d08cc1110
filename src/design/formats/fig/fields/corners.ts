/*
 * Maps the radii, their independence and the smoothing of corners to the record fields that say
 * them, all read by one part. A single corner is read from its own field and from `cornerRadius`,
 * but an instance says its change in the corner's own field alone.
 */
import { type FigFieldRows, type RecordField, saidAs } from './FigFieldRow';

const part = 'corners';
const independence = 'rectangleCornerRadiiIndependent';

/** Corners that don't say it have the radius of all. */
const corner = <Name extends RecordField>(name: Name) => ({
  ...saidAs(part, name, 0),
  from: [name, 'cornerRadius'] as const,
});

/**
 * `saidAs` gives no `variable`, so each row adds it, with null where files have no name for it.
 * The last argument is what stands for "none": 0 for numbers, false for the switch.
 */
export const corners = {
  cornerRadius: {
    ...saidAs(part, 'cornerRadius', 0),
    variable: 'CORNER_RADIUS',
  },
  topLeftRadius: { ...corner('rectangleTopLeftCornerRadius'), variable: 'RECTANGLE_TOP_LEFT_CORNER_RADIUS' },
  topRightRadius: { ...corner('rectangleTopRightCornerRadius'), variable: 'RECTANGLE_TOP_RIGHT_CORNER_RADIUS' },
  bottomRightRadius: {
    ...corner('rectangleBottomRightCornerRadius'),
    variable: 'RECTANGLE_BOTTOM_RIGHT_CORNER_RADIUS',
  },
  bottomLeftRadius: { ...corner('rectangleBottomLeftCornerRadius'), variable: 'RECTANGLE_BOTTOM_LEFT_CORNER_RADIUS' },
  independentCorners: { ...saidAs(part, independence, false), variable: null },
  cornerSmoothing: {
    ...saidAs(part, 'cornerSmoothing', 0),
    variable: null,
  },
} satisfies Partial<FigFieldRows>;
