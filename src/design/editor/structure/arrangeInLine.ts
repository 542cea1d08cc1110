import {
  boundsInNodeSpace,
  canLayOut,
  type DesignNode,
  isRowOrColumn,
  type NodeChanges,
  roundTo,
  type SceneGraph,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import type { NodeUpdates } from '../update/createNodeUpdates';
import { sizingIn } from './givenSizing';
import { groupMasks } from './groupMasks';
import { inLine, isColumn, overGround } from './inLine';
import { takeOverSizing } from './takeOverSizing';

/** Has frames lay out what they hold in a row or a column, which stays as near as it can to where it lies. */
export function arrangeInLine(
  context: EditorContext,
  { updateNodeWithUndo }: Pick<NodeUpdates, 'updateNodeWithUndo'>,
  ids: Iterable<string>,
  layoutMode: 'HORIZONTAL' | 'VERTICAL',
): void {
  const { graph } = context;

  /** It goes on hugging, or being fixed, in width and height. */
  function ownSizing(line: DesignNode): NodeChanges {
    const isTurned = isRowOrColumn(line) && line.layoutMode !== layoutMode;
    return isTurned ? { primaryAxisSizing: line.counterAxisSizing, counterAxisSizing: line.primaryAxisSizing } : {};
  }

  context.recordStep('Edit properties', () => {
    // Files don't keep what an instance's layers are laid out by.
    for (const node of graph.getNodes(ids)) {
      if (!canLayOut(node) || (node.parentId && !isOutsideLockedPart(context, node.parentId))) continue;
      const line = asItLies(graph, node);
      const layers = graph.getChildren(node.id);
      const sizing = layers.map((layer) => sizingIn(graph, line, layer));
      updateNodeWithUndo(node.id, { ...takeIntoLine(context, node, layoutMode), ...ownSizing(line), layoutMode });
      for (const [k, layer] of layers.entries()) takeOverSizing(graph, layer, sizing[k]);
    }
  });
}

/** A frame whose auto layout was switched off still says how it was sized in the direction in which its layers lie. */
function asItLies(graph: SceneGraph, frame: DesignNode): DesignNode {
  if (frame.layoutMode !== 'NONE') return frame;
  const layers = graph.getChildren(frame.id).filter(({ visible }) => visible);
  return { ...frame, layoutMode: isColumn(graph, layers, frame.id) ? 'VERTICAL' : 'HORIZONTAL' };
}

/**
 * Orders what a frame without a direction holds, and has a drawn ground stay behind that. Answers with the room between and around the layers, with which
 * they keep their places.
 */
export function takeIntoLine(
  context: EditorContext,
  frame: DesignNode,
  layoutMode: 'HORIZONTAL' | 'VERTICAL',
): NodeChanges {
  const { graph } = context;
  const { id } = frame;
  if (frame.layoutMode !== 'NONE') return {};
  const isOwn = ensureInstancePartsEditable(context, [id]);
  const layers = isOwn ? groupMasks(context, graph.getChildren(id)) : graph.getChildren(id);
  const flowing = layers.filter((child) => child.visible && child.layoutPositioning !== 'ABSOLUTE');
  if (!flowing.length) return {};
  const { ground, line } = isOwn ? overGround(graph, flowing, id) : { line: flowing };
  const { x, y, width, height } = boundsInNodeSpace(line, id, graph);
  const { ordered, gap, length, alignment } = inLine(graph, line, id, layoutMode);
  const [across, down] = layoutMode === 'VERTICAL' ? [width, length] : [length, height];
  const places = line.map((child) => frame.childIds.indexOf(child.id));
  if (ground) graph.updateNode(ground.id, behindLine);
  if (isOwn) for (const [k, child] of ordered.entries()) graph.reorderChild(child.id, id, places[k]);
  const room = (size: number) => Math.max(0, roundTo(size, 2));
  return {
    itemSpacing: gap,
    counterAxisAlign: alignment,
    paddingTop: room(y),
    paddingRight: room(roomBehind(x, width, across, frame.width)),
    paddingBottom: room(roomBehind(y, height, down, frame.height)),
    paddingLeft: room(x),
  };
}

/** Copies that lay on each other take up some of it. Where their line doesn't fit, as much stays as there is in front of it. */
function roomBehind(start: number, size: number, length: number, whole: number): number {
  const free = whole - start - size;
  return Math.max(Math.min(free, start), free - Math.max(0, length - size));
}

const behindLine = {
  layoutPositioning: 'ABSOLUTE',
  horizontalConstraint: 'STRETCH',
  verticalConstraint: 'STRETCH',
} as const satisfies NodeChanges;
