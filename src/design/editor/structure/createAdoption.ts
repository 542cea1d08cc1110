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

  return {
    adoptCoveredLayers,

    /** Resizes a section, which takes in what it covers then, and lets go of what it covers no more. */
    resizeSection(id: string, resize: () => void): void {
      const { graph } = context;
      const held = heldLayers(id);
      resize();
      const parent = graph.getNode(id)?.parentId;
      const kept = new Set(heldLayers(id));
      const left = held.filter((node) => !kept.has(node) && !node.locked);
      if (parent)
        for (const node of left.toReversed()) {
          graph.reparentNode(node.id, parent);
          graph.insertChildAt(node.id, parent, (graph.getNode(parent)?.childIds.indexOf(id) ?? 0) + 1);
        }
      adoptCoveredLayers(id);
    },
  };
}
