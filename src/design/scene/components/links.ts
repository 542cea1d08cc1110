import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** The layer that a layer inside an instance follows: the first instance around it that names one is right. */
export function linkOf(child: DesignNode, around: readonly DesignNode[]): string | null {
  for (const { instanceOverrides } of around) {
    const link = instanceOverrides.descendants.get(child.id)?.get('sourceComponentId');
    if (typeof link === 'string') return link;
  }
  return child.componentId;
}

/** The instances around what a layer holds, when `around` are those around the layer. */
export function aroundChildrenOf(layer: DesignNode, around: readonly DesignNode[]): readonly DesignNode[] {
  return layer.type === 'INSTANCE' ? [layer, ...around] : around;
}

/** The instances that hold the node, the nearest first. */
export function instancesAround(graph: NodeGraph, node: DesignNode): DesignNode[] {
  const instances: DesignNode[] = [];
  for (let parent = graph.parentOf(node); parent; parent = graph.parentOf(parent)) {
    if (parent.type === 'INSTANCE') instances.push(parent);
  }
  return instances;
}

/** The instance that decides where the node and its layers lie: the node itself, or the last one around it. */
export function outermostInstance(graph: NodeGraph, node: DesignNode): DesignNode | undefined {
  return instancesAround(graph, node).at(-1) ?? (node.type === 'INSTANCE' ? node : undefined);
}

/** What the layer is called in the component, whatever the instance calls it. */
export function sourceNameOf(graph: NodeGraph, layer: DesignNode, around: readonly DesignNode[]): string {
  return graph.getNode(linkOf(layer, around) ?? '')?.name ?? layer.name;
}
