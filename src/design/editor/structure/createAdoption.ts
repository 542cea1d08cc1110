import { boundsInNodeSpace, type DesignNode, rectHolds } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';

/** Frames and sections take in what they come to cover. */
export function createAdoption(context: EditorContext) {
  const { recordStep } = context;
  return {
    adoptCoveredLayers(id: string): void {
      const { graph } = context;
      const container = graph.getNode(id);
      const parent = container && graph.parentOf(container);
      if (!parent || (container.type !== 'FRAME' && container.type !== 'SECTION')) return;
      const boxOf = (node: DesignNode) => boundsInNodeSpace([node], parent.id, graph);
      const area = boxOf(container);
      const covered = graph
        .getChildren(parent.id)
        .filter(
          (node) => node !== container && !node.locked && (node.type !== 'SECTION' || container.type === 'SECTION'),
        )
        .filter((node) => rectHolds(area, boxOf(node)));
      if (!covered.length) return;
      recordStep('Adopt covered layers', () => {
        if (!ensureInstancePartsEditable(context, [id, parent.id])) return;
        for (const node of covered) graph.reparentNode(node.id, id);
      });
    },
  };
}
