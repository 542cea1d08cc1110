import { type DesignNode, getSizingMode, isRowOrColumn, type SceneGraph } from '#design/scene';
import type { Side } from '../engine/LayoutBox';
import { visibleFlowChildren } from './flowChildren';
import { axisOf, isStretched, mainSide, ownSizing } from './sides';

export function hugsMainSide(graph: SceneGraph, frame: DesignNode): boolean {
  const side = mainSide(frame);
  if (ownSizing(frame, side) !== 'HUG') return false;
  if (getSizingMode(graph, frame, axisOf(side)) === 'HUG') return true;
  // Nothing fills a parent that hugs it.
  const parent = graph.parentOf(frame);
  const isAlongParent = parent && isRowOrColumn(parent) && mainSide(parent) === side;
  return Boolean(isAlongParent && hugsMainSide(graph, parent));
}

/** Whether nothing but what a frame holds says how large the side is. One that hugs its content can fill its parent, too. */
export function isAsLargeAsContent(graph: SceneGraph, frame: DesignNode, side: Side): boolean {
  if (ownSizing(frame, side) !== 'HUG') return false;
  const parent = graph.parentOf(frame);
  return getSizingMode(graph, frame, axisOf(side)) === 'HUG' || !parent || isAsLargeAsContent(graph, parent, side);
}

/** Whether a side that hugs the children has nothing to hug: no child shows, or all of them fill it and have no content of their own. */
export function keepsHuggedSide(graph: SceneGraph, frame: DesignNode, side: Side): boolean {
  if (ownSizing(frame, side) !== 'HUG') return false;
  const children = visibleFlowChildren(graph, frame);
  if (side === mainSide(frame)) return !children.length;
  return children.every((child) => isStretched(frame, child) && child.type !== 'TEXT' && child.layoutMode === 'NONE');
}
