import type { DesignNode, SceneGraph, Size } from '#design/scene';
import { buildFlexLayoutNode } from '../boxes/buildFlexLayoutNode';
import { buildGridLayoutNode } from '../boxes/buildGridLayoutNode';
import { resolveLayoutDirection } from '../boxes/resolveLayoutDirection';
import { calculateLayout } from '../engine/calculateLayout';
import type { LayoutBox } from '../engine/LayoutBox';
import { alignBetweenPaddings } from './alignBetweenPaddings';
import { alignHeldBack } from './alignHeldBack';

/**
 * Where everything lies in a frame with auto layout, and in all rows and columns in it. Nothing is written. The frame is as large as it says itself, but
 * for the sides that are `given`.
 */
export function workOutLayout(graph: SceneGraph, frame: DesignNode, given: Partial<Size> = {}): LayoutBox {
  const build = frame.layoutMode === 'GRID' ? buildGridLayoutNode : buildFlexLayoutNode;
  const box = build(graph, frame, resolveLayoutDirection(graph, frame));
  Object.assign(box.style, given);
  calculateLayout(box);
  alignHeldBack(box);
  alignBetweenPaddings(box);
  return box;
}
