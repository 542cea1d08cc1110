import type { DesignNode } from '#design/scene';
import type { Variants } from '../components/createVariants';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { outermostNodes } from '../structure/containers';
import { sizingIn } from '../structure/givenSizing';
import { takeOverSizing } from '../structure/takeOverSizing';
import type { Viewport } from '../view/createViewport';
import { copyLayer } from './copyLayer';
import { wayBeside } from './duplicatePosition';
import { placeOfCopies } from './placeOfCopies';
import { followCopies } from './placePasted';

interface Neighbours {
  readonly variants: Pick<Variants, 'settleVariants'>;
  readonly viewport: Pick<Viewport, 'keepNodesInView'>;
}

/** More of what is there, and less. */
export function createDuplication(context: EditorContext, { variants, viewport }: Neighbours) {
  const { recordStep, setSelectedIds } = context;

  function duplicateNode(node: DesignNode, parentId: string, overrides: Partial<DesignNode> = {}): DesignNode | null {
    const { graph } = context;
    const copy = copyLayer(graph, node.id, parentId, overrides);
    if (copy) takeOverSizing(graph, copy, sizingIn(graph, graph.parentOf(node), node));
    if (copy && copy.componentId !== node.id) keepShownValues(graph, copy, propertyHolder(graph, node));
    return copy;
  }

  function deleteNodes(ids: Iterable<string>, selectedAfter?: ReadonlySet<string>): void {
    const { graph } = context;
    const placeOf = (node: DesignNode) => node.parentId ?? context.state.currentPageId;
    const nodes = graph.getNodes(ids).filter((node) => !node.locked && isOutsideLockedPart(context, placeOf(node)));
    const parentIds = new Set(nodes.map(placeOf));
    if (!nodes.length) return;
    recordStep('Delete', () => {
      if (!ensureInstancePartsEditable(context, parentIds)) return;
      for (const { id } of nodes) graph.deleteNode(id);
      const rest = [...context.state.selectedIds].filter((id) => graph.getNode(id));
      setSelectedIds(selectedAfter ?? new Set(rest));
    });
  }

  return {
    duplicateNode,
    deleteNodes,
    deleteSelected: () => deleteNodes(context.state.selectedIds, new Set()),

    /** The copies lie right above the layers that were copied, and are selected. */
    duplicateSelected(): void {
      const { graph, state } = context;
      const roots = outermostNodes(graph, graph.getNodes(state.selectedIds))
        .filter(({ parentId }) => parentId)
        .sort((a, b) => indexOf(a) - indexOf(b));
      const parents = new Map(roots.flatMap((root) => graph.parentOf(root) ?? []).map((parent) => [parent, 0]));
      const made = recordStep('Duplicate', () => {
        if (
          !ensureInstancePartsEditable(
            context,
            [...parents.keys()].map(({ id }) => id),
          )
        )
          return [];
        for (const parent of parents.keys()) parents.set(parent, placeOfCopies(graph.getChildren(parent.id), roots));
        const ways = new Map([...parents.keys()].map((parent) => [parent, wayBeside(graph, parent, roots)]));
        const copies = roots.flatMap((root) => {
          const parent = graph.parentOf(root);
          const copy = parent && duplicateNode(root, parent.id, { x: root.x + (ways.get(parent) ?? 0), y: root.y });
          if (!copy) return [];
          const index = parents.get(parent) ?? 0;
          parents.set(parent, index + 1);
          graph.insertChildAt(copy.id, parent.id, index);
          return copy.id;
        });
        variants.settleVariants(copies);
        if (copies.length) setSelectedIds(new Set(copies));
        return copies;
      });
      if (made.length) followCopies(context, viewport, made);
    },
  };

  function indexOf(node: DesignNode): number {
    return context.graph.parentOf(node)?.childIds.indexOf(node.id) ?? 0;
  }
}
