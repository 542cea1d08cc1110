import type { DesignNode, SceneGraph, Size } from '#design/scene';
import { buildFlexLayoutNode } from '../boxes/buildFlexLayoutNode';
import { buildGridLayoutNode } from '../boxes/buildGridLayoutNode';
import { resolveLayoutDirection } from '../boxes/resolveLayoutDirection';
import { calculateLayout } from '../engine/calculateLayout';
import type { LayoutBox } from '../engine/LayoutBox';
import { noteResized } from '../imported/trustsDerivedLayout';
import { alignBetweenPaddings } from './alignBetweenPaddings';
import { alignHeldBack } from './alignHeldBack';

/**
 * Where everything lies in a frame with auto layout, and in all rows and columns in it. Nothing is written. The frame is as large as it says itself, but
 * for the sides that are `given`.
 */
export function workOutLayout(graph: SceneGraph, frame: DesignNode, given: Partial<Size> = {}): LayoutBox {
  const build = frame.layoutMode === 'GRID' ? buildGridLayoutNode : buildFlexLayoutNode;
  const calculate = () => {
    const box = build(graph, frame, resolveLayoutDirection(graph, frame));
    Object.assign(box.style, given);
    calculateLayout(box);
    return box;
  };
  let box = calculate();
  for (let level = 0; level < mostLevels && noteResized(graph, box); level++) box = calculate();
  alignHeldBack(box);
  alignBetweenPaddings(box);
  return box;
}

/** A frame that no longer is as in its file can make one in it larger. */
const mostLevels = 8;
