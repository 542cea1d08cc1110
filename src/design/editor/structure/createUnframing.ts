/*
 * Dissolves selected frames and groups and selects their contents instead. `containers` decides
 * for the whole selection at once, and both the query and the command go through it, so they agree
 * on what is possible.
 */
import { type DesignNode, getEditability } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { unwrapNode } from './containers';

/** Takes frames and groups away from around their layers, which stay where they are seen. */
export function createUnframing(context: EditorContext, isInteractiveEditing: () => boolean) {
  const { recordStep, setSelectedIds } = context;

  /** The selected containers that can go; none when one of them can't. */
  function containers(): DesignNode[] {
    const { graph, state } = context;
    // The search starts at the parent, so a container doesn't count as inside itself. With a frame
    // and a group in it both selected, only the frame goes.
    const isInside = ({ parentId }: DesignNode) =>
      parentId !== null && graph.closest(parentId, ({ id }) => state.selectedIds.has(id)) !== undefined;
    const nodes = graph
      .getNodes(state.selectedIds)
      .filter((node) => (node.type === 'FRAME' || node.type === 'GROUP') && !isInside(node));
    return isInteractiveEditing() || !nodes.every(canGo) ? [] : nodes;
  }

  function canGo(node: DesignNode): boolean {
    const { graph } = context;
    const parent = graph.parentOf(node);
    if (!parent || !isOutsideLockedPart(context, parent.id) || !getEditability(graph, node.id).editable) return false;
    // The layers of a group return to the row in which it stands.
    const isLaidOut = (each: DesignNode) => each !== node && each.layoutMode !== 'NONE' && node.type !== 'GROUP';
    // An auto layout further up stops a frame but not a group, and the frame's own auto layout
    // stops neither. An instance stops both, whether it is the node or lies around it.
    const isFixed = (each: DesignNode) => each.locked || each.type === 'INSTANCE' || isLaidOut(each);
    const isUntouchable = (each: DesignNode) => each.locked || !getEditability(graph, each.id).editable;
    // Looks upwards for what is fixed, then down through the whole subtree, where one locked layer
    // is enough to refuse.
    return !graph.closest(node.id, isFixed) && !graph.flattenTree(node.id).some((each) => isUntouchable(each.node));
  }

  return {
    canUnframeSelection: () => containers().length > 0,
    unframeSelection(): boolean {
      const { graph, state } = context;
      const nodes = containers();
      if (!nodes.length) return false;
      const contents = new Map<string, readonly string[]>();
      const hasFrame = nodes.some(({ type }) => type === 'FRAME');
      recordStep(hasFrame ? 'Unframe selection' : 'Ungroup selection', () => {
        for (const node of nodes) {
          const parent = graph.parentOf(node);
          if (!parent) continue;
          contents.set(node.id, unwrapNode(graph, node, parent));
        }
        // Selected layers that weren't dissolved keep their place in the selection, and the set
        // drops those that come up twice.
        setSelectedIds(new Set([...state.selectedIds].flatMap((id) => contents.get(id) ?? id)));
      });
      return true;
    },
  };
}
