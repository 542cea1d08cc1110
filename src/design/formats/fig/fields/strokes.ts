import { type FigFieldRows, keptAs, type RecordField } from './FigFieldRow';

const part = 'strokes';
/** Outlines of strokes; those of a vector's corners lie in its data. */
const outline = ['strokeGeometry', 'vectorData'] as const;
const sides = ['borderTopWeight', 'borderRightWeight', 'borderBottomWeight', 'borderLeftWeight'] as const;

const shape = <Name extends RecordField>(name: Name, absent: unknown) => ({
  ...keptAs(part, name, absent),
  stale: [name, ...outline] as const,
});

export const strokes = {
  strokes: {
    part,
    from: ['strokePaints'],
    stale: ['strokePaints'],
    changed: { strokePaints: { kind: 'paint' } },
    variable: null,
  },
  strokeWeight: { ...shape('strokeWeight', 1), variable: 'STROKE_WEIGHT' },
  strokeAlign: { ...shape('strokeAlign', 'CENTER'), variable: null },
  strokeCap: { ...shape('strokeCap', 'NONE'), stale: outline, variable: null },
  strokeJoin: { ...shape('strokeJoin', 'MITER'), from: ['strokeJoin', 'vectorData'], variable: null },
  strokeMiterLimit: { ...shape('miterLimit', 4), variable: null },
  dashPattern: { ...shape('dashPattern', []), stale: outline, variable: null },
  independentStrokeWeights: {
    ...shape('borderStrokeWeightsIndependent', false),
    stale: ['borderStrokeWeightsIndependent', ...sides, ...outline],
    variable: null,
  },
  borderTopWeight: { ...shape('borderTopWeight', 0), variable: 'BORDER_TOP_WEIGHT' },
  borderRightWeight: { ...shape('borderRightWeight', 0), variable: 'BORDER_RIGHT_WEIGHT' },
  borderBottomWeight: { ...shape('borderBottomWeight', 0), variable: 'BORDER_BOTTOM_WEIGHT' },
  borderLeftWeight: { ...shape('borderLeftWeight', 0), variable: 'BORDER_LEFT_WEIGHT' },
} satisfies Partial<FigFieldRows>;
