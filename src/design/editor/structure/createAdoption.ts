import { boundsInNodeSpace, type DesignNode, rectHolds } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';

/** Frames and sections take in what they come to cover. */
export function createAdoption(context: EditorContext) {
  const { recordStep } = context;

  /** What lies wholly on the container. */
  function heldLayers(id: string): DesignNode[] {
    const { graph } = context;
    const container = graph.getNode(id);
    const area = container && { x: 0, y: 0, width: container.width, height: container.height };
    return area ? graph.getChildren(id).filter((node) => rectHolds(area, boundsInNodeSpace([node], id, graph))) : [];
  }

  function adoptCoveredLayers(id: string): void {
    const { graph } = context;
    const container = graph.getNode(id);
    const parent = container && graph.parentOf(container);
    if (!parent || (container.type !== 'FRAME' && container.type !== 'SECTION')) return;
    const boxOf = (node: DesignNode) => boundsInNodeSpace([node], parent.id, graph);
    const area = boxOf(container);
    const covered = graph
      .getChildren(parent.id)
      .filter((node) => node !== container && !node.locked && (node.type !== 'SECTION' || container.type === 'SECTION'))
      .filter((node) => rectHolds(area, boxOf(node)));
    if (!covered.length) return;
    recordStep('Adopt covered layers', () => {
      if (!ensureInstancePartsEditable(context, [id, parent.id])) return;
      for (const node of covered) graph.reparentNode(node.id, id);
    });
  }

  /** What the section held and covers no more comes to lie right above it. */
  function letGo({ id, parentId }: DesignNode, held: readonly DesignNode[]): void {
    const { graph } = context;
    const kept = new Set(heldLayers(id));
    const left = held.filter((node) => !kept.has(node) && !node.locked);
    if (parentId)
      for (const node of left.toReversed()) {
        graph.reparentNode(node.id, parentId);
        graph.insertChildAt(node.id, parentId, (graph.getNode(parentId)?.childIds.indexOf(id) ?? 0) + 1);
      }
  }

  return {
    adoptCoveredLayers,

    /** Resizes layers. The sections among them take in what they cover then, and let go of what they cover no more. */
    resizeWithSections(nodes: readonly DesignNode[], resize: () => void): void {
      const sections = nodes.filter(({ type }) => type === 'SECTION');
      const held = sections.map(({ id }) => heldLayers(id));
      resize();
      for (const [k, section] of sections.entries()) {
        letGo(section, held[k]);
        adoptCoveredLayers(section.id);
      }
    },
  };
}
