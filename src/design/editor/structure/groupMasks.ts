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

/** The same for layers that came from one or several `homes`: masks take along only what lay beside them there. */
export function groupBroughtMasks(
  context: EditorContext,
  layers: readonly DesignNode[],
  homes: readonly (string | null)[],
  parent: DesignNode,
): DesignNode[] {
  const broughtFrom = (home: string | null) => layers.filter((_, k) => homes[k] === home);
  return [...new Set(homes)].flatMap((home) => groupMasks(context, broughtFrom(home), parent));
}

/**
 * Keeps masks that were pasted from their `homes` from cutting what comes to lie over them. One that came without the layers that it cut is a shape
 * like others. Other windows and programs don't tell the homes. Answers with what lies beside each other then.
 */
export function settleMasks(
  context: EditorContext,
  ids: readonly string[],
  homes: readonly (string | null)[] = ids.map(() => null),
): readonly string[] {
  const { graph } = context;
  const layers = graph.getNodes(ids);
  const parent = layers.some(({ isMask }) => isMask) && graph.parentOf(layers[0]);
  if (!parent) return ids;
  return groupBroughtMasks(context, layers, homes, parent).map(({ id, isMask }) => {
    if (isMask) writeLayer(graph, id, { isMask: false });
    return id;
  });
}
