import { type DesignNode, maskGroups, type SceneGraph } from '#design/scene';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
import { fromBottomUp } from './containers';
import { sizingIn } from './givenSizing';
import { groupMasks } from './groupMasks';
import { asFreeLayer } from './lookOutside';
import { keepInSight, settleSizing } from './takeOverSizing';

/**
 * Puts layers into another one, where they say and measure what they did before, and lie over each other as they did. Masks that come along with what they
 * cut stay around that, and cut nothing else there. Answers with what lies beside each other then.
 */
export function moveInto(context: EditorContext, nodes: readonly DesignNode[], parentId: string): DesignNode[] {
  const { graph } = context;
  const from = nodes.map((node) => node.parentId);
  const ordered = fromBottomUp(graph, nodes);
  const moved = ordered.filter((node) => node.parentId !== parentId);
  const masks = moved.filter((node) => node.isMask && leavesItsLayers(graph, node, moved));
  for (const mask of masks) homes.set(mask, mask.parentId);
  const holders = nodes.map((node) => propertyHolder(graph, node));
  const sizing = moved.map((node) => sizingIn(graph, graph.parentOf(node), node));
  for (const { id } of ordered) graph.reparentNode(id, parentId);
  for (const [k, node] of moved.entries()) settleSizing(graph, node, sizing[k]);
  keepInSight(graph, moved);
  for (const [k, node] of nodes.entries()) keepShownValues(graph, node, holders[k]);
  for (const mask of masks) writeLayer(graph, mask.id, asFreeLayer(mask));
  for (const node of moved)
    if (homes.get(node) === parentId && !node.isMask && !node.visible)
      writeLayer(graph, node.id, { isMask: true, visible: true });
  return groupMasks(context, nodes, from);
}

/** Where masks lay before they were moved away from all that they cut. Back there, they cut it again. */
const homes = new WeakMap<DesignNode, string | null>();

/** Whether all that a mask cuts stays where it is. */
function leavesItsLayers(graph: SceneGraph, mask: DesignNode, moved: readonly DesignNode[]): boolean {
  const beside = graph.getChildren(mask.parentId ?? '');
  const cut = maskGroups(beside).find(({ masks }) => masks.includes(mask))?.content ?? [];
  return cut.length > 0 && !cut.some((layer) => moved.includes(layer));
}
