import type { StylePropertyValues } from 'taffy-layout/wasm';
import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';
import type { LayoutBox } from '../engine/LayoutBox';
import { flexChildren } from './flexChildren';
import { flexStyle } from './flexStyle';
import { hugsMainSide, keepsHuggedSide } from './hugging';
import { ownDirection, type WritingDirection } from './resolveLayoutDirection';
import { crossSide, isStretched, mainSide, ownSizing } from './sides';

/** The box of a row or column that is laid out by itself, with all rows and columns in it. */
export function buildFlexLayoutNode(graph: SceneGraph, frame: DesignNode, inherited: WritingDirection): LayoutBox {
  const direction = ownDirection(frame, inherited);
  const style: StylePropertyValues = flexStyle(graph, frame, direction);
  for (const side of ['width', 'height'] as const) {
    if (ownSizing(frame, side) === 'FIXED' || keepsHuggedSide(graph, frame, side)) style[side] = frame[side];
  }
  const parent = graph.parentOf(frame);
  // A hidden frame keeps the room that it filled.
  if (parent && isRowOrColumn(parent) && frame.layoutPositioning !== 'ABSOLUTE') {
    if (isStretched(parent, frame)) style[crossSide(parent)] = frame[crossSide(parent)];
    if (frame.layoutGrow > 0 && !hugsMainSide(graph, parent)) style[mainSide(parent)] = frame[mainSide(parent)];
  }
  return { node: frame, style, children: flexChildren(graph, frame, direction) };
}
