/*
 * Rows for where a node lies, how large it is and how it behaves in its parent's layout. The
 * shared rows build on one another, so a change to `turn` reaches positions and constraints, and
 * one to `size` reaches the limits.
 */
import { cloneRecord } from '../nodes/cloneRecords';
import { type FieldRows, plain } from './FieldRow';
import { times } from './scaling';

/**
 * Moving or turning a layer leaves its own outline valid, but not that of a boolean shape around
 * it.
 */
const turn = { ...plain, instances: 'always', layout: 'place', outline: 'combined', stays: 'place' } as const;
const corner = { ...turn, scale: times, stretches: true, variable: 'FLOAT' } as const;
const constraint = { ...turn, layout: 'flow', outline: null } as const;
const partInLayout = { ...constraint, instances: 'layers' } as const;
const size = {
  ...plain,
  instances: 'instance',
  scale: times,
  stretches: true,
  layout: 'size',
  text: 'size',
  outline: 'shape',
  variable: 'FLOAT',
} as const;
/**
 * A limit scales and follows number variables as a size does, yet stays put when the box is
 * dragged, and changing it spoils no outline. `targetAspectRatio` takes `scale` and `variable`
 * away again, as a proportion is the same at any factor.
 */
const sizeLimit = { ...size, stretches: false, layout: 'flow', text: null, outline: null, stays: 'look' } as const;

export const place = {
  x: corner,
  y: corner,
  width: size,
  height: size,
  rotation: { ...turn, variable: 'FLOAT' },
  flipX: turn,
  flipY: turn,
  horizontalConstraint: constraint,
  verticalConstraint: constraint,
  layoutPositioning: constraint,
  layoutGrow: partInLayout,
  layoutAlignSelf: partInLayout,
  gridPosition: { ...constraint, instances: 'instance', copy: cloneRecord },
  minWidth: sizeLimit,
  /** A text that grows with its letters breaks there. */
  maxWidth: { ...sizeLimit, text: 'room' },
  minHeight: sizeLimit,
  maxHeight: sizeLimit,
  targetAspectRatio: { ...sizeLimit, copy: cloneRecord, scale: null, variable: null, stays: null },
  /** What the file says holds for the old size alone. */
  derivedLayout: { ...turn, copy: cloneRecord, instances: 'never', layout: null, outline: null, stays: null },
} satisfies Partial<FieldRows>;
