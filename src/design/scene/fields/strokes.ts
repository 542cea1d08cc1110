/*
 * Rows for the lines around a node: their weights, ends and paints. Each of them spoils what the
 * strokes cover but not the shape itself, and each stays when another layer takes this one's
 * place. `strokes` alone can come from a shared style.
 */
import { cloneStrokes } from '../nodes/cloneRecords';
import type { Stroke } from '../paints/Stroke';
import { type FieldRows, plain } from './FieldRow';
import { scaleParts, times, timesEach } from './scaling';

const shape = { ...plain, instances: 'instance', outline: 'strokes', stays: 'look' } as const;
const weight = { ...shape, scale: times, variable: 'FLOAT' } as const;

export const strokes = {
  strokeWeight: weight,
  strokeAlign: shape,
  strokeCap: shape,
  strokeJoin: shape,
  strokeMiterLimit: shape,
  dashPattern: { ...shape, copy: (lengths: readonly number[]) => [...lengths], scale: timesEach },
  independentStrokeWeights: shape,
  borderTopWeight: weight,
  borderRightWeight: weight,
  borderBottomWeight: weight,
  borderLeftWeight: weight,
  strokes: {
    ...plain,
    copy: cloneStrokes,
    instances: 'instance',
    scale: scaleStrokes,
    outline: 'strokes',
    style: 'strokeStyleId',
    variable: 'COLOR',
    refers: true,
    stays: 'look',
  },
} satisfies Partial<FieldRows>;

function scaleStrokes(strokes: readonly Stroke[], factor: number): Stroke[] {
  // The dash pattern is a list, which `scaleParts` would skip, so it is scaled apart. A weight of
  // 2 with dashes 4, 2 becomes 3 with 6, 3 at factor 1.5.
  return cloneStrokes(strokes).map((stroke) => ({
    ...scaleParts(stroke, factor, 'weight'),
    ...(stroke.dashPattern && { dashPattern: timesEach(stroke.dashPattern, factor) }),
  }));
}
