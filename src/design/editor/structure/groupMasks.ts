import { type DesignNode, maskGroups } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
import { fromBottomUp, wrapNodes } from './containers';
import { fitGroupsAround } from './fitGroupsAround';

type Homes = readonly (string | null)[];

/**
 * Puts masks into groups with what they cut, which stay together whatever becomes of the other layers. Those that came from one or several `homes` take along
 * only what lay beside them there. Answers with what lies beside each other then, from the bottom up.
 */
export function groupMasks(
  context: EditorContext,
  layers: readonly DesignNode[],
  homes: Homes = layers.map(() => null),
): DesignNode[] {
  const { graph } = context;
  const broughtFrom = (home: string | null) => layers.filter((_, k) => homes[k] === home);
  const groups = [...new Set(homes)].flatMap((home) => maskGroups(fromBottomUp(graph, broughtFrom(home))));
  return groups.flatMap(({ masks, content }) => {
    const parent = masks.length && content.length ? graph.parentOf(masks[0]) : undefined;
    if (!parent) return [...masks, ...content];
    const id = wrapNodes(graph, 'GROUP', [...masks, ...content], parent, { name: 'Mask group' });
    fitGroupsAround(context, [id]);
    return graph.getNodes([id]);
  });
}

/**
 * Keeps masks that were pasted from their `homes` from cutting what comes to lie over them. One that came without the layers that it cut is a shape
 * like others. Other windows and programs don't tell the homes. Answers with what lies beside each other then.
 */
export function settleMasks(context: EditorContext, ids: readonly string[], homes?: Homes): readonly string[] {
  const { graph } = context;
  const layers = graph.getNodes(ids);
  if (!layers.some(({ isMask }) => isMask)) return ids;
  return groupMasks(context, layers, homes).map(({ id, isMask }) => {
    if (isMask) writeLayer(graph, id, { isMask: false });
    return id;
  });
}
