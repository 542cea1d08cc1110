import { type DesignNode, maskGroups, type SceneGraph } from '#design/scene';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import { writeLayer } from '../update/writeLayer';
import { fromBottomUp } from './containers';
import { sizingIn } from './givenSizing';
import { asFreeLayer } from './lookOutside';
import { keepInSight, settleSizing } from './takeOverSizing';

/** Puts layers into another one, where they say and measure what they did before, and lie over each other as they did. */
export function moveInto(graph: SceneGraph, nodes: readonly DesignNode[], parentId: string): void {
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
}

/** Where masks lay before they were moved away from all that they cut. Back there, they cut it again. */
const homes = new WeakMap<DesignNode, string | null>();

/** Whether all that a mask cuts stays where it is. */
function leavesItsLayers(graph: SceneGraph, mask: DesignNode, moved: readonly DesignNode[]): boolean {
  const beside = graph.getChildren(mask.parentId ?? '');
  const cut = maskGroups(beside).find(({ masks }) => masks.includes(mask))?.content ?? [];
  return cut.length > 0 && !cut.some((layer) => moved.includes(layer));
}
