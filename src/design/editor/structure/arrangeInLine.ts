import { boundsInNodeSpace, canLayOut, type DesignNode, isRowOrColumn, type NodeChanges, roundTo } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import type { NodeUpdates } from '../update/createNodeUpdates';
import { groupMasks } from './groupMasks';
import { inLine } from './inLine';
import { keepSizingModes } from './keepSizingModes';

/** Has frames lay out what they hold in a row or a column, which stays as near as it can to where it lies. */
export function arrangeInLine(
  context: EditorContext,
  { updateNodeWithUndo }: Pick<NodeUpdates, 'updateNodeWithUndo'>,
  ids: Iterable<string>,
  layoutMode: 'HORIZONTAL' | 'VERTICAL',
): void {
  const { graph } = context;

  function spacing(id: string): NodeChanges {
    const frame = graph.getNode(id);
    if (frame?.layoutMode !== 'NONE') return {};
    const isOwn = ensureInstancePartsEditable(context, [id]);
    const layers = isOwn ? groupMasks(context, graph.getChildren(id), frame) : graph.getChildren(id);
    const children = layers.filter((child) => child.visible && child.layoutPositioning !== 'ABSOLUTE');
    if (!children.length) return {};
    const { x, y, width, height } = boundsInNodeSpace(children, id, graph);
    const { ordered, gap, alignment } = inLine(graph, children, id, layoutMode);
    const places = children.map((child) => frame.childIds.indexOf(child.id));
    if (isOwn) for (const [k, child] of ordered.entries()) graph.reorderChild(child.id, id, places[k]);
    const room = (size: number) => Math.max(0, roundTo(size, 2));
    return {
      itemSpacing: gap,
      counterAxisAlign: alignment,
      paddingTop: room(y),
      paddingRight: room(frame.width - x - width),
      paddingBottom: room(frame.height - y - height),
      paddingLeft: room(x),
    };
  }

  /** A frame that has a direction already goes on hugging, or being fixed, in width and height. */
  function ownSizing(node: DesignNode): NodeChanges {
    const isTurned = isRowOrColumn(node) && node.layoutMode !== layoutMode;
    return isTurned ? { primaryAxisSizing: node.counterAxisSizing, counterAxisSizing: node.primaryAxisSizing } : {};
  }

  context.recordStep('Edit properties', () => {
    // Files don't keep what an instance's layers are laid out by.
    for (const node of graph.getNodes(ids))
      if (canLayOut(node) && (!node.parentId || isOutsideLockedPart(context, node.parentId)))
        keepSizingModes(graph, graph.getChildren(node.id), () =>
          updateNodeWithUndo(node.id, { ...spacing(node.id), ...ownSizing(node), layoutMode }),
        );
  });
}
