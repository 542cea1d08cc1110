import type { DesignNode, SceneGraph } from '#design/scene';
import { keepShownValues, propertyHolder } from '../components/keepShownValues';
import { keepSizingModes } from './keepSizingModes';

/** Puts a layer into another one, where it says and measures what it did before. */
export function moveInto(graph: SceneGraph, node: DesignNode, parentId: string): void {
  const from = propertyHolder(graph, node);
  keepSizingModes(graph, [node], () => graph.reparentNode(node.id, parentId));
  keepShownValues(graph, node, from);
}
