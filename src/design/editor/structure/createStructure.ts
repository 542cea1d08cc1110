/*
 * Wraps layers in containers, takes groups away again and moves layers to other parents or pages.
 * Grouping and framing are the same wrap with another type, while auto layout wraps first and then
 * arranges the new frame from where its layers lie. Changes run inside recordStep, except in
 * reparentNodes, whose caller has to open the step. Moves ask ensureInstancePartsEditable about
 * the places involved before anything is moved, and wraps leave the new container selected.
 */
import { type DesignNode, type DesignNodeType, sharedConstraints } from '#design/scene';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import { nextNumberedName, typeDisplayName } from '../shapes/layerNames';
import { takeIntoLine } from './arrangeInLine';
import { canMakeComponent, canMoveInto, commonParent, createPlaceCheck, unwrapNode, wrapNodes } from './containers';
import { createFlattening } from './createFlattening';
import { fitGroupsAround } from './fitGroupsAround';
import { groupMasks } from './groupMasks';
import { isColumn } from './inLine';
import { moveInto } from './moveInto';
import { forgetFilling } from './takeOverSizing';

export type Structure = ReturnType<typeof createStructure>;

/** What changes the tree of layers. Commands that can't do their work do nothing and answer with null. */
export function createStructure(context: EditorContext) {
  const { selectedNodes, recordStep, setSelectedIds } = context;

  function wrapSelectionInContainer(
    type: DesignNodeType,
    nodes: readonly DesignNode[] = selectedNodes(),
    fields: Partial<DesignNode> = {},
  ): string | null {
    const { graph, state } = context;
    const place = nodes[0]?.parentId ?? state.currentPageId;
    // Asked before recordStep, so a refused component leaves no step behind.
    if (type === 'COMPONENT' && !canMakeComponent(graph, nodes, place)) return null;
    return recordStep(`Create ${type.toLowerCase().replace('_', ' ')}`, () => {
      const parent = commonParent(context, nodes);
      if (!parent) return null;
      const base = typeDisplayName(type);
      const name = type === 'COMPONENT_SET' ? 'Component Set' : nextNumberedName(graph, parent.id, base);
      // Read before wrapNodes gives the nodes another parent, since keepShownValues below needs
      // the holder that they had until then.
      const from = propertyHolder(graph, nodes[0]);
      // `fields` come last, so a caller's name wins over the numbered one, as 'Mask group' does
      // for masks.
      const id = wrapNodes(graph, type, nodes, parent, { name, ...fields });
      for (const node of nodes) keepShownValues(graph, node, from);
      setSelectedIds(new Set([id]));
      return id;
    });
  }

  return {
    wrapSelectionInContainer,
    groupSelected: () => wrapSelectionInContainer('GROUP'),
    frameSelection: () => wrapSelectionInContainer('FRAME'),
    ...createFlattening(context),

    /** In a row or a column, as they lie. */
    wrapInAutoLayout(): string | null {
      const { graph } = context;
      const nodes = selectedNodes();
      return recordStep('Wrap in auto layout', () => {
        const parent = commonParent(context, nodes);
        if (!parent) return null;
        // It is as large as what it holds, whatever the edges around it do.
        const id = wrapNodes(graph, 'FRAME', nodes, parent, { name: 'Frame', ...sharedConstraints(graph, nodes) });
        const [frame] = graph.getNodes([id]);
        // Masks may end up in groups with what they cut, so there can be fewer `layers` than
        // `nodes`. Direction and positioning go by the layers, which are what lies directly in the
        // frame.
        const layers = groupMasks(context, nodes);
        for (const layer of layers) graph.updateNode(layer.id, { layoutPositioning: 'AUTO' });
        const layoutMode = isColumn(graph, layers, id) ? 'VERTICAL' : 'HORIZONTAL';
        // The order matters: what takeIntoLine answers is spread first, so the sizing and
        // alignment below it win.
        graph.updateNode(id, {
          ...takeIntoLine(context, frame, layoutMode),
          layoutMode,
          primaryAxisSizing: 'HUG',
          counterAxisSizing: 'HUG',
          primaryAxisAlign: 'MIN',
        });
        // Nothing can fill what is as large as its layers.
        for (const node of nodes) forgetFilling(graph, node);
        setSelectedIds(new Set([id]));
        return id;
      });
    },

    ungroupSelected(): void {
      const { graph, state } = context;
      const [group, ...others] = selectedNodes();
      // Only a single selected group is taken apart; with several layers selected nothing happens.
      if (group?.type !== 'GROUP' || others.length) return;
      const parent = graph.getNode(group.parentId ?? state.currentPageId);
      if (!parent) return;
      recordStep('Ungroup', () => {
        if (!ensureInstancePartsEditable(context, [parent.id])) return;
        setSelectedIds(new Set(unwrapNode(graph, group, parent)));
      });
    },

    createPlaceCheck: (ids: readonly string[]) => createPlaceCheck(context.graph, ids),
    /** Part of a larger change, which makes the step. Answers whether the places take them. */
    reparentNodes(ids: readonly string[], parentId: string): boolean {
      const { graph } = context;
      const nodes = graph.getNodes(ids).filter(({ id }) => canMoveInto(graph, id, parentId));
      if (!nodes.length) return true;
      // The old parents count as well as the new one, because a move changes the children of both.
      // The set asks about a shared parent once.
      const places = new Set([parentId, ...nodes.flatMap((node) => node.parentId ?? [])]);
      if (!ensureInstancePartsEditable(context, places)) return false;
      moveInto(context, nodes, parentId);
      return true;
    },

    moveToPage(pageId: string): void {
      const { graph } = context;
      if (graph.getNode(pageId)?.type !== 'CANVAS') return;
      // Layers that already lie directly on the target page are left out; when no others are
      // selected, no step is made.
      const nodes = selectedNodes().filter(({ parentId }) => parentId !== null && parentId !== pageId);
      const oldParentIds = new Set(nodes.flatMap(({ parentId }) => parentId ?? []));
      if (!nodes.length) return;
      recordStep('Move to page', () => {
        if (!ensureInstancePartsEditable(context, oldParentIds)) return;
        moveInto(context, nodes, pageId);
        setSelectedIds(new Set());
      });
    },

    fitEnclosingGroups: (ids: Iterable<string>) => recordStep('Fit groups', () => fitGroupsAround(context, ids)),

    // No id at all counts as the top level, like the root and the current page.
    isTopLevel: (id: string | null) => !id || id === context.graph.rootId || id === context.state.currentPageId,
  };
}
