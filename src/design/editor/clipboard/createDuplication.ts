/*
 * Copies layers within their parents and deletes layers. Duplicating the selection goes parent by
 * parent: the layers that each parent holds are copied in child order, and the copies are then
 * settled as variants, selected and followed by the view. That and deleting run in a recorded step
 * of their own and ask inside it whether instance parts may be edited, before they touch the
 * graph. A single duplicateNode opens no step, so its caller has to.
 */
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
import { placeOfCopies } from './placeOfCopies';
import { followCopies } from './placePasted';
import { wayBeside } from './wayBeside';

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
    // The sizing is read from where the original lies, as the copy may go into another parent.
    if (copy) takeOverSizing(graph, copy, sizingIn(graph, graph.parentOf(node), node));
    if (copy && copy.componentId !== node.id) keepShownValues(graph, copy, propertyHolder(graph, node));
    return copy;
  }

  /** Copies those of the layers that the parent holds. */
  function copyWithin(parentId: string, layers: readonly DesignNode[]): string[] {
    const { graph } = context;
    const siblings = graph.getChildren(parentId);
    const copied = siblings.filter((each) => layers.includes(each));
    // Both are worked out before any copy exists. One shared offset keeps the copies as far from
    // each other as the originals are.
    const [index, way] = [placeOfCopies(siblings, copied), wayBeside(graph, copied)];
    const ids = copied.flatMap((node) => duplicateNode(node, parentId, { x: node.x + way, y: node.y })?.id ?? []);
    // With index 3, two copies go to 3 and 4, so they keep the order of their originals.
    for (const [k, id] of ids.entries()) graph.insertChildAt(id, parentId, index + k);
    return ids;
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
      // Read after the deletion, so that layers which went along with a parent drop out too.
      const rest = [...context.state.selectedIds].filter((id) => graph.getNode(id));
      setSelectedIds(selectedAfter ?? new Set(rest));
    });
  }

  return {
    duplicateNode,
    deleteNodes,
    // A locked layer among others stays but is no longer selected. If all are locked, no step is
    // recorded and the selection stays.
    deleteSelected: () => deleteNodes(context.state.selectedIds, new Set()),

    /** The copies lie right above the layers that were copied, and are selected. */
    duplicateSelected(): void {
      const { graph, state } = context;
      const roots = outermostNodes(graph, graph.getNodes(state.selectedIds));
      const parentIds = new Set(roots.flatMap(({ parentId }) => parentId ?? []));
      const made = recordStep('Duplicate', () => {
        if (!ensureInstancePartsEditable(context, parentIds)) return [];
        const copies = [...parentIds].flatMap((id) => copyWithin(id, roots));
        variants.settleVariants(copies);
        if (copies.length) setSelectedIds(new Set(copies));
        return copies;
      });
      if (made.length) followCopies(context, viewport, made);
    },
  };
}
