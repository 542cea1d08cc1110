import { drawnShape, type FigFieldRows, keptAs, type RecordField } from './FigFieldRow';

const part = 'corners';
const independence = 'rectangleCornerRadiiIndependent';

/** Corners that don't say it have the radius of all. */
const corner = <Name extends RecordField>(name: Name) => ({
  ...keptAs(part, name, 0),
  from: [name, 'cornerRadius'] as const,
  stale: [name, independence, ...drawnShape] as const,
  kept: [],
});

export const corners = {
  cornerRadius: {
    ...keptAs(part, 'cornerRadius', 0),
    stale: ['cornerRadius', ...drawnShape],
    kept: [],
    variable: 'CORNER_RADIUS',
  },
  topLeftRadius: { ...corner('rectangleTopLeftCornerRadius'), variable: 'RECTANGLE_TOP_LEFT_CORNER_RADIUS' },
  topRightRadius: { ...corner('rectangleTopRightCornerRadius'), variable: 'RECTANGLE_TOP_RIGHT_CORNER_RADIUS' },
  bottomRightRadius: {
    ...corner('rectangleBottomRightCornerRadius'),
    variable: 'RECTANGLE_BOTTOM_RIGHT_CORNER_RADIUS',
  },
  bottomLeftRadius: { ...corner('rectangleBottomLeftCornerRadius'), variable: 'RECTANGLE_BOTTOM_LEFT_CORNER_RADIUS' },
  independentCorners: { ...keptAs(part, independence, false), stale: [independence, ...drawnShape], variable: null },
  cornerSmoothing: {
    ...keptAs(part, 'cornerSmoothing', 0),
    stale: ['cornerSmoothing', ...drawnShape],
    variable: null,
  },
} satisfies Partial<FigFieldRows>;
