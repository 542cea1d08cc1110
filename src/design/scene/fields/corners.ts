/*
 * Rows for the corners of a node: a change to one spoils the outline of its whole shape, but the
 * radii alone scale and can follow a number variable.
 */
import { type FieldRows, plain } from './FieldRow';
import { times } from './scaling';

const corner = { ...plain, instances: 'instance', outline: 'shape', stays: 'look' } as const;
const radius = { ...corner, scale: times, variable: 'FLOAT' } as const;

export const corners = {
  cornerRadius: radius,
  topLeftRadius: radius,
  topRightRadius: radius,
  bottomRightRadius: radius,
  bottomLeftRadius: radius,
  independentCorners: corner,
  cornerSmoothing: corner,
} satisfies Partial<FieldRows>;
