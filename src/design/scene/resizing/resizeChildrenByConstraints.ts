/*
 * Walks down from a resized container and works out what the layers below it become, without
 * writing to the graph. The new box of a layer is the new parent size for the level below, so a
 * parent has to be worked out before its children. Old places and sizes come from the snapshots,
 * while type, constraints and layout mode are read from the graph as it is now.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { Size } from '../geometry/Rect';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { getLockedAspectRatio } from './aspectRatio';
import { growthOfLetters, isDrawing, textInDrawing } from './drawings';
import { followParent } from './followParent';
import type { GeometrySnapshot } from './geometrySnapshot';
import { getConstraints } from './getConstraints';
import { geometryAtSize } from './outlineAtSize';
import { followFrame, followGroup } from './resizeWithConstraints';

/** What each node below a resized container becomes, by its id; the caller writes it. */
export function resizeChildrenByConstraints(
  graph: NodeGraph,
  containerId: string,
  oldSize: Size,
  newSize: Size,
  snapshots: ReadonlyMap<string, GeometrySnapshot>,
): Map<string, NodeChanges> {
  const changes = new Map<string, NodeChanges>();
  /** `growth` is that of the letters in the drawing of which a group is a part. */
  const visit = (parent: DesignNode, oldParent: Size, newParent: Size, growth?: number) => {
    const isGroup = GROUP_NODE_TYPES.has(parent.type);
    const isWhole = !isGroup && isDrawing(graph, parent);
    // A group hands on the growth that it was given; a frame that is no drawing ends it.
    const letters = isWhole ? growthOfLetters(graph, parent, oldParent, newParent) : isGroup ? growth : undefined;
    for (const child of graph.getChildren(parent.id)) {
      const old = snapshots.get(child.id);
      // Without a snapshot, a layer is skipped together with what lies in it.
      if (!old) continue;
      if (parent.layoutMode !== 'NONE' && child.layoutPositioning !== 'ABSOLUTE') {
        // Auto layout has placed it.
        visit(child, old, child);
        continue;
      }
      const box = resizedBox(graph, child, isGroup || isWhole, old, oldParent, newParent);
      const text = letters === undefined ? {} : textInDrawing(child, old, oldParent, box, letters);
      // Later fields win, so what the text brings replaces the same fields of the box.
      changes.set(child.id, { ...box, ...geometryAtSize(child, old, box), ...text });
      // What lies in an auto layout child is measured against the size that the graph holds, not
      // against this box.
      visit(child, old, child.layoutMode === 'NONE' ? box : child, letters);
    }
  };
  const container = graph.getNode(containerId);
  if (container) visit(container, oldSize, newSize);
  return changes;
}

function resizedBox(
  graph: NodeGraph,
  child: DesignNode,
  isPart: boolean,
  old: GeometrySnapshot,
  oldParent: Size,
  newParent: Size,
): ReturnType<typeof followParent> {
  const isSameSize = oldParent.width === newParent.width && oldParent.height === newParent.height;
  // Places in a parent that stays as it is aren't rounded.
  if (isSameSize) return { x: old.x, y: old.y, width: old.width, height: old.height };
  // A part scales on both axes whatever its constraints, so no locked ratio is handed on.
  if (isPart) return followParent(child, old, oldParent, newParent, null, followGroup);
  const { horizontalConstraint, verticalConstraint } = getConstraints(graph, child);
  return followParent(child, old, oldParent, newParent, getLockedAspectRatio(child), (room, from, to, ratio) =>
    followFrame(room, from, to, horizontalConstraint, verticalConstraint, ratio),
  );
}
