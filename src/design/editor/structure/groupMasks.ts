import { type DesignNode, maskGroups } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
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

/**
 * Keeps masks that came into a container from cutting what comes to lie over them there. One that came without the layers that it cut is a shape like
 * others. Answers with what lies beside each other then.
 */
export function settleMasks(context: EditorContext, ids: readonly string[]): readonly string[] {
  const { graph } = context;
  const layers = graph.getNodes(ids);
  const parent = layers.some(({ isMask }) => isMask) && graph.parentOf(layers[0]);
  if (!parent) return ids;
  return groupMasks(context, layers, parent).map(({ id, isMask }) => {
    if (isMask) writeLayer(graph, id, { isMask: false });
    return id;
  });
}
