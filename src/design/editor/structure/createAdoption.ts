import { boundsInNodeSpace, type DesignNode, maskGroups, rectHolds } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import { moveInto } from './moveInto';

/** Frames and sections take in what they come to cover. */
export function createAdoption(context: EditorContext) {
  const { recordStep } = context;

  /** What lies wholly on the container. */
  function heldLayers(id: string): DesignNode[] {
    const { graph } = context;
    const container = graph.getNode(id);
    const area = container && { x: 0, y: 0, width: container.width, height: container.height };
    return area ? seenIn(graph.getChildren(id), (node) => rectHolds(area, boundsInNodeSpace([node], id, graph))) : [];
  }

  /** What lies beside the container, and wholly within its area. */
  function coveredLayers(container: DesignNode): DesignNode[] {
    const { graph } = context;
    const parent = graph.parentOf(container);
    if (!parent || (container.type !== 'FRAME' && container.type !== 'SECTION')) return [];
    const boxOf = (node: DesignNode) => boundsInNodeSpace([node], parent.id, graph);
    const area = boxOf(container);
    return seenIn(graph.getChildren(parent.id), (node) => rectHolds(area, boxOf(node))).filter(
      (node) => node !== container && !node.locked && (node.type !== 'SECTION' || container.type === 'SECTION'),
    );
  }

  function adopt({ id, parentId }: DesignNode, layers: readonly DesignNode[]): void {
    if (!parentId || !layers.length) return;
    recordStep('Adopt covered layers', () => {
      if (!ensureInstancePartsEditable(context, [id, parentId])) return;
      moveInto(context, layers, id);
    });
  }

  /** What the section held and covers no more comes to lie right above it. */
  function letGo({ id, parentId }: DesignNode, held: readonly DesignNode[]): void {
    const { graph } = context;
    const kept = new Set(heldLayers(id));
    const left = held.filter((node) => !kept.has(node) && !node.locked);
    if (parentId && left.length)
      for (const node of moveInto(context, left, parentId).toReversed())
        graph.insertChildAt(node.id, parentId, (graph.getNode(parentId)?.childIds.indexOf(id) ?? 0) + 1);
  }

  return {
    adoptCoveredLayers(id: string): void {
      const container = context.graph.getNode(id);
      if (container) adopt(container, coveredLayers(container));
    },

    /** Resizes layers. The sections among them take in what they come to cover, and let go of what they cover no more. */
    resizeWithSections(nodes: readonly DesignNode[], resize: () => void): void {
      const sections = nodes.filter(({ type }) => type === 'SECTION');
      const held = sections.map(({ id }) => heldLayers(id));
      const covered = sections.map(coveredLayers);
      resize();
      for (const [k, section] of sections.entries()) {
        letGo(section, held[k]);
        adopt(
          section,
          coveredLayers(section).filter((node) => !covered[k].includes(node)),
        );
      }
    },
  };
}

/** Those of them that are seen to lie there. Of what masks cut nobody sees more than that. */
function seenIn(layers: readonly DesignNode[], isThere: (layer: DesignNode) => boolean): DesignNode[] {
  return maskGroups(layers).flatMap(({ masks, content }) => {
    if (!masks.length || !content.length) return [...masks, ...content].filter(isThere);
    return masks.every(isThere) ? [...masks, ...content] : [];
  });
}
