import { type DesignNode, maskGroups } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { inDrawingOrder, wrapNodes } from './containers';
import { fitGroupsAround } from './fitGroupsAround';

/**
 * Puts masks into groups with what they cut, which stay together whatever becomes of the other layers. Answers with what lies beside each other
 * then, from the bottom up.
 */
export function groupMasks(context: EditorContext, layers: readonly DesignNode[], parent: DesignNode): DesignNode[] {
  const { graph } = context;
  return maskGroups(inDrawingOrder(layers, parent)).flatMap(({ masks, content }) => {
    if (!masks.length || !content.length) return [...masks, ...content];
    const id = wrapNodes(graph, 'GROUP', [...masks, ...content], parent, { name: 'Mask group' });
    fitGroupsAround(context, [id]);
    return graph.getNodes([id]);
  });
}
