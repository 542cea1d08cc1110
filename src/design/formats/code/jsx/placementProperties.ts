/*
 * Works out where a node stands, how large it is and how it arranges its children, as short layout
 * properties. Much depends on the parent: inside auto layout a node's coordinates and constraints
 * are dropped unless it is placed absolutely, and its size may be `fill` or `grow` instead of a
 * number. Values that equal the usual ones are left undefined.
 */
import { type DesignNode, type GridTrack, getSizingMode, isRowOrColumn, type SceneGraph } from '#design/scene';
import { type JsxProperties, positive, recordOf, when } from './JsxProperties';

/**
 * Also narrows the type, so callers can read the parent's fields after the check. A missing parent
 * counts as one without layout.
 */
const hasAutoLayout = (node: DesignNode | undefined): node is DesignNode => !!node && node.layoutMode !== 'NONE';

/** Where auto layout places the node, only what keeps it out of that is written. */
export function positionProperties(node: DesignNode, parent: DesignNode | undefined): JsxProperties {
  const { x, y, layoutPositioning } = node;
  // Compared with 0 and not tested for being positive, so negative coordinates are kept. In the
  // absolute case below, even 0 is written.
  if (!hasAutoLayout(parent)) return { x: when(x !== 0, x), y: when(y !== 0, y) };
  return layoutPositioning === 'ABSOLUTE' ? { position: 'absolute', x, y } : {};
}

/** The size, and how the node lays out what it holds. */
export function sizeProperties(graph: SceneGraph, node: DesignNode, parent: DesignNode | undefined): JsxProperties {
  // Spread first in the result, so that a `fill` further down replaces the measured width or
  // height.
  const own = recordOf(ownSize(node, parent)) ?? {};
  if (!hasAutoLayout(parent)) return own;
  const isGrid = parent.layoutMode === 'GRID';
  // Cells of a grid don't grow, so the factor is ignored there.
  const grow = isGrid ? undefined : positive(node.layoutGrow);
  const mainAxis = parent.layoutMode === 'VERTICAL' ? 'VERTICAL' : 'HORIZONTAL';
  // Along the parent's main axis `grow` already says that the node fills, so `fill` is written
  // only without it. Across that axis the node has to be stretched. A frame with a grow of 1 in a
  // row thus keeps its `w={200}`, while a stretched text in a column gets `w="fill"`.
  const fills = (axis: 'HORIZONTAL' | 'VERTICAL') =>
    getSizingMode(graph, node, axis) === 'FILL' &&
    (axis === mainAxis ? grow === undefined : node.layoutAlignSelf === 'STRETCH');
  return {
    ...own,
    ...(grow !== undefined && { grow }),
    ...(fills('HORIZONTAL') && { w: 'fill' }),
    ...(fills('VERTICAL') && { h: 'fill' }),
    ...(isGrid && cellProperties(node)),
  };
}

function ownSize(node: DesignNode, parent: DesignNode | undefined): JsxProperties {
  const { width, height, type } = node;
  if (node.layoutMode === 'GRID') {
    const { gridTemplateColumns, gridTemplateRows, gridColumnGap, gridRowGap } = node;
    // The height is tied to the rows: a grid of 90 by 40 with columns only is written with
    // `w={90}` and no `h`.
    const rows = tracksText(gridTemplateRows);
    return {
      grid: true,
      columns: tracksText(gridTemplateColumns),
      rows,
      w: positive(width),
      h: rows && positive(height),
      columnGap: positive(gridColumnGap),
      rowGap: positive(gridRowGap),
    };
  }
  if (isRowOrColumn(node)) {
    // Main and counter sizes swap meaning with the direction. A row of 320 by 96 that hugs on its
    // counter axis has `w={320}` and no `h`.
    const isRow = node.layoutMode === 'HORIZONTAL';
    const main = when(node.primaryAxisSizing !== 'HUG', isRow ? width : height);
    const counter = when(node.counterAxisSizing !== 'HUG', isRow ? height : width);
    const dir = when(node.layoutDirection === 'RTL', 'rtl');
    return isRow ? { flex: 'row', dir, w: main, h: counter } : { flex: 'col', dir, h: main, w: counter };
  }
  if (type !== 'TEXT') return { w: positive(width), h: positive(height) };
  // A width that comes from the parent isn't written as a number, since `sizeProperties` expresses
  // it as `fill` or `grow`.
  const isStretched = parent?.layoutMode === 'VERTICAL' && node.layoutAlignSelf === 'STRETCH';
  const isGrown = parent?.layoutMode === 'HORIZONTAL' && node.layoutGrow > 0;
  const followsText = node.textAutoResize === 'WIDTH_AND_HEIGHT';
  // In the other modes the height follows from the text, so writing it would fix something that is
  // meant to change.
  const hasHeight = node.textAutoResize === 'NONE' || node.textAutoResize === 'TRUNCATE';
  return {
    w: followsText || isStretched || isGrown ? undefined : positive(width),
    h: hasHeight ? positive(height) : undefined,
  };
}

function tracksText(tracks: readonly GridTrack[]): string | undefined {
  // One fraction and 20 fixed pixels give `1fr 20px`. No tracks give an empty string, which turns
  // into undefined so that the property is left out.
  const texts = tracks.map(({ sizing, value }) => ({ FR: `${value}fr`, FIXED: `${value}px`, AUTO: 'auto' })[sizing]);
  return texts.join(' ') || undefined;
}

function cellProperties({ gridPosition }: DesignNode): JsxProperties {
  if (!gridPosition) return {};
  const { column, row, columnSpan, rowSpan } = gridPosition;
  // A span of 1 is what a cell has anyway, so only larger ones are written.
  const span = (count: number) => when(count > 1, count);
  return { colStart: positive(column), rowStart: positive(row), colSpan: span(columnSpan), rowSpan: span(rowSpan) };
}

/** How the node lines up what it holds, and the space around that. */
export function alignmentProperties(node: DesignNode): JsxProperties {
  const { itemSpacing, counterAxisSpacing, layoutWrap, primaryAxisAlign, counterAxisAlign } = node;
  // The distance between lines matters only when the children wrap, so `rowGap` depends on this.
  const wraps = layoutWrap === 'WRAP';
  return {
    ...(isRowOrColumn(node) && {
      gap: positive(itemSpacing),
      wrap: when(wraps, true),
      rowGap: wraps ? positive(counterAxisSpacing) : undefined,
      justify: alignments[primaryAxisAlign],
      items: alignments[counterAxisAlign],
    }),
    ...(hasAutoLayout(node) && paddingProperties(node)),
  };
}

/**
 * Undefined marks the usual alignment, which is left out. The record type demands an entry for
 * each value of both enums, so a new alignment fails the type check until it has a word here.
 */
const alignments: Readonly<
  Record<DesignNode['primaryAxisAlign'] | DesignNode['counterAxisAlign'], string | undefined>
> = {
  MIN: undefined,
  CENTER: 'center',
  MAX: 'end',
  SPACE_BETWEEN: 'between',
  STRETCH: 'stretch',
  BASELINE: 'baseline',
};

function paddingProperties({ paddingTop, paddingRight, paddingBottom, paddingLeft }: DesignNode): JsxProperties {
  const isEven = paddingTop === paddingBottom && paddingRight === paddingLeft;
  // Four equal sides become one `p`, or nothing at all when they are 0.
  if (isEven && paddingTop === paddingLeft) return { p: when(paddingTop !== 0, paddingTop) };
  // Both are written even if one is 0: 8 above and below with bare sides gives `py={8} px={0}`.
  if (isEven) return { py: paddingTop, px: paddingLeft };
  return {
    pt: positive(paddingTop),
    pr: positive(paddingRight),
    pb: positive(paddingBottom),
    pl: positive(paddingLeft),
  };
}

/** How the node follows the size of a parent that doesn't lay it out, and its own limits. */
export function constraintProperties(node: DesignNode, parent: DesignNode | undefined): JsxProperties {
  const { horizontalConstraint, verticalConstraint, minWidth, maxWidth, minHeight, maxHeight } = node;
  const side = (constraint: string) => when(constraint !== 'MIN', constraint.toLowerCase());
  // Auto layout decides how a child follows its parent, so constraints count only for nodes
  // outside of it or placed absolutely.
  const isLaidOut = hasAutoLayout(parent) && node.layoutPositioning !== 'ABSOLUTE';
  const constraints = { horizontal: side(horizontalConstraint), vertical: side(verticalConstraint) };
  // If both sides are at `MIN`, `recordOf` leaves no record and `constraints` is dropped. The
  // limits turn null into undefined but keep a 0.
  return {
    constraints: isLaidOut ? undefined : recordOf(constraints),
    minW: minWidth ?? undefined,
    maxW: maxWidth ?? undefined,
    minH: minHeight ?? undefined,
    maxH: maxHeight ?? undefined,
  };
}
