import type { DesignNode, SceneGraph } from '#design/scene';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import { keepInSight, keepSizingModes } from './keepSizingModes';

/** Puts layers into another one, where they say and measure what they did before. */
export function moveInto(graph: SceneGraph, nodes: readonly DesignNode[], parentId: string): void {
  const moved = nodes.filter((node) => node.parentId !== parentId);
  const holders = nodes.map((node) => propertyHolder(graph, node));
  keepSizingModes(graph, nodes, () => {
    for (const { id } of nodes) graph.reparentNode(id, parentId);
  });
  keepInSight(graph, moved);
  for (const [k, node] of nodes.entries()) keepShownValues(graph, node, holders[k]);
}
