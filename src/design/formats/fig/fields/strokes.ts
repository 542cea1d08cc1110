/*
 * Says where a layer's strokes and their weights, ends, corners and dashes stand in a record. One
 * record field can serve two rows: `strokeWeight` is a source of the `strokes` list and also has a
 * row of its own.
 */
import { type FigFieldRows, type RecordField, saidAs } from './FigFieldRow';

const part = 'strokes';

/**
 * Asks for an absent value, which `saidAs` itself can do without. The rows add `variable` after
 * the spread.
 */
const shape = <Name extends RecordField>(name: Name, absent: unknown) => saidAs(part, name, absent);

/**
 * The absent values differ: the common weight is 1, but the weight of a single side is 0.
 */
export const strokes = {
  strokes: {
    part,
    from: ['strokePaints', 'strokeWeight', 'strokeAlign', 'strokeCap', 'strokeJoin', 'dashPattern', 'pluginData'],
    changed: { strokePaints: { kind: 'paint' } },
    variable: null,
  },
  strokeWeight: { ...shape('strokeWeight', 1), variable: 'STROKE_WEIGHT' },
  strokeAlign: { ...shape('strokeAlign', 'CENTER'), variable: null },
  strokeCap: { ...shape('strokeCap', 'NONE'), variable: null },
  strokeJoin: { ...shape('strokeJoin', 'MITER'), from: ['strokeJoin', 'vectorData'], variable: null },
  strokeMiterLimit: { ...shape('miterLimit', 4), variable: null },
  dashPattern: { ...shape('dashPattern', []), variable: null },
  independentStrokeWeights: { ...shape('borderStrokeWeightsIndependent', false), variable: null },
  borderTopWeight: { ...shape('borderTopWeight', 0), variable: 'BORDER_TOP_WEIGHT' },
  borderRightWeight: { ...shape('borderRightWeight', 0), variable: 'BORDER_RIGHT_WEIGHT' },
  borderBottomWeight: { ...shape('borderBottomWeight', 0), variable: 'BORDER_BOTTOM_WEIGHT' },
  borderLeftWeight: { ...shape('borderLeftWeight', 0), variable: 'BORDER_LEFT_WEIGHT' },
} satisfies Partial<FigFieldRows>;
