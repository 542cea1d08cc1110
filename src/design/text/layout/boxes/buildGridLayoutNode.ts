/*
 * Turns a grid frame into the style and child boxes that the layout engine takes. A grid laid out
 * by itself gets its own width and height on top of the shared grid style, while a grid inside a
 * row or column takes that style and the child boxes separately and gets its size from there.
 */
import { AlignSelf, Display, type StylePropertyValues, type TrackSizingFunction } from 'taffy-layout/wasm';
import { type DesignNode, type GridTrack, getSizingMode, type SceneGraph } from '#design/scene';
import type { LayoutBox } from '../engine/LayoutBox';
import { engineDirection, paddings } from './flexStyle';
import { visibleFlowChildren } from './flowChildren';
import { ownDirection, type WritingDirection } from './resolveLayoutDirection';
import { lineMeasure } from './textItem';

/** The box of a grid that is laid out by itself. What stands in its cells is laid out after it. */
export function buildGridLayoutNode(graph: SceneGraph, frame: DesignNode, inherited: WritingDirection): LayoutBox {
  const { width, height } = frame;
  // Row tracks count as a height even at 0. With no row tracks and a height of 0 the height is
  // left out, so that the rows give it.
  const hasHeight = frame.gridTemplateRows.length > 0 || height > 0;
  const style = { ...gridStyle(frame, ownDirection(frame, inherited)), width, ...(hasHeight && { height }) };
  return { node: frame, style, children: gridChildren(graph, frame) };
}

export function gridStyle(frame: DesignNode, direction: WritingDirection): StylePropertyValues {
  return {
    display: Display.Grid,
    direction: engineDirection(direction),
    gridTemplateColumns: frame.gridTemplateColumns.map(engineTrack),
    gridTemplateRows: frame.gridTemplateRows.map(engineTrack),
    columnGap: frame.gridColumnGap,
    rowGap: frame.gridRowGap,
    ...paddings(frame),
  };
}

export function gridChildren(graph: SceneGraph, frame: DesignNode): LayoutBox[] {
  return visibleFlowChildren(graph, frame).map((node) => {
    const style = cellStyle(graph, node);
    // Only a child that fills its width but not its height can be measured. Its stored height
    // becomes 'auto' then, since a set height would win over the measured lines. Where lineMeasure
    // gives nothing, the stored height stays.
    const measure = style.width === undefined && style.height !== undefined ? lineMeasure(node) : undefined;
    return { node, style: measure ? { ...style, height: 'auto' } : style, children: [], ...(measure && { measure }) };
  });
}

function engineTrack({ sizing, value }: GridTrack): TrackSizingFunction {
  // A share of 2 becomes a track from 'auto' to '2fr', so that its content still sets a minimum.
  if (sizing === 'FR') return { min: 'auto', max: `${value}fr` };
  return sizing === 'FIXED' ? { min: value, max: value } : { min: 'auto', max: 'auto' };
}

/** On each axis a child fills its cells or stands at their start. */
function cellStyle(graph: SceneGraph, child: DesignNode): StylePropertyValues {
  const fillsWidth = getSizingMode(graph, child, 'HORIZONTAL') === 'FILL';
  const fillsHeight = getSizingMode(graph, child, 'VERTICAL') === 'FILL';
  const { gridPosition: cells } = child;
  // A column or row of 0 becomes 'auto', which lets the engine pick the cell while the span still
  // holds.
  return {
    ...(fillsWidth ? { justifySelf: AlignSelf.Stretch } : { justifySelf: AlignSelf.Start, width: child.width }),
    ...(fillsHeight ? { alignSelf: AlignSelf.Stretch } : { alignSelf: AlignSelf.Start, height: child.height }),
    ...(cells && {
      gridColumn: { start: cells.column || 'auto', end: { span: cells.columnSpan } },
      gridRow: { start: cells.row || 'auto', end: { span: cells.rowSpan } },
    }),
  };
}
