/*
 * Says where a layer's position, size, constraints and limits stand in a record. Several layer
 * fields often share one record field: width and height both come from `size`, and position,
 * rotation and flips from `transform`. The bases below hold what such rows have in common, and the
 * rows add mostly the variable. `inGridData` is spread while this module loads, so the layout
 * module must not import from here in turn.
 */
import type { FigFieldRows } from './FigFieldRow';
import { inGridData } from './layout';

/**
 * `variable` is left open, because position and rotation can have one and flips can't.
 */
const placement = { part: null, changed: null } as const;
/**
 * A change of either side is a change of the whole `size`.
 */
const size = { part: null, from: ['size'], changed: { size: { kind: 'size' } } } as const;
const constraint = { part: 'constraints', changed: null, variable: null } as const;
/**
 * Both least sides lie in one vector. Where it is absent, 0 by 0 stands for it, which holds
 * nothing back.
 */
const least = {
  part: 'limits',
  from: ['minSize'],
  changed: { minSize: { kind: 'node', absent: { value: { x: 0, y: 0 } } } },
} as const;
/**
 * The counterpart of `least`: any finite size lies below Infinity, so an absent `maxSize` limits
 * nothing.
 */
const most = {
  part: 'limits',
  from: ['maxSize'],
  changed: { maxSize: { kind: 'node', absent: { value: { x: Infinity, y: Infinity } } } },
} as const;

/** The transform turns about the corner, and layers about their centre. */
export const place = {
  x: { ...placement, from: ['transform', 'size'], variable: 'X_POSITION' },
  y: { ...placement, from: ['transform', 'size'], variable: 'Y_POSITION' },
  width: { ...size, variable: 'WIDTH' },
  height: { ...size, variable: 'HEIGHT' },
  rotation: { ...placement, from: ['transform'], variable: 'ROTATION' },
  flipX: { ...placement, from: ['transform'], variable: null },
  flipY: { ...placement, from: ['transform'], variable: null },
  horizontalConstraint: { ...constraint, from: ['horizontalConstraint'] },
  verticalConstraint: { ...constraint, from: ['verticalConstraint'] },
  layoutPositioning: {
    part: 'stack',
    from: ['stackPositioning'],
    changed: { stackPositioning: { kind: 'node' } },
    variable: null,
  },
  layoutGrow: {
    part: 'stack',
    from: ['stackChildPrimaryGrow'],
    changed: { stackChildPrimaryGrow: { kind: 'layout-mode' } },
    variable: null,
  },
  layoutAlignSelf: {
    part: 'stack',
    from: ['stackChildAlignSelf'],
    changed: { stackChildAlignSelf: { kind: 'layout-mode' } },
    variable: null,
  },
  gridPosition: { ...inGridData, changed: { pluginData: { kind: 'metadata' } }, variable: null },
  minWidth: { ...least, variable: 'MIN_WIDTH' },
  minHeight: { ...least, variable: 'MIN_HEIGHT' },
  maxWidth: { ...most, variable: 'MAX_WIDTH' },
  maxHeight: { ...most, variable: 'MAX_HEIGHT' },
  targetAspectRatio: {
    part: 'limits',
    from: ['targetAspectRatio'],
    changed: { targetAspectRatio: { kind: 'node', absent: { value: { x: 0, y: 0 } } } },
    variable: null,
  },
  /** The derived size of texts, and of frames that hug what they hold. */
  derivedLayout: { ...placement, from: ['derivedTextData', 'size'], variable: null },
} satisfies Partial<FigFieldRows>;
