import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { layersBelow } from './layersBelow';

/** The component that an instance shows, also when it was copied from another instance. */
export function findMainComponent(graph: NodeGraph, instance: DesignNode): DesignNode | undefined {
  const last = modelsOf(graph, instance).at(-1);
  const node = last ? graph.getNode(last.componentId ?? '') : instance;
  return node?.type === 'COMPONENT' ? node : undefined;
}

/** What instances are called at first. The name of a variant says only how it differs from the others of its set. */
export function instanceName(graph: NodeGraph, component: DesignNode): string {
  const parent = graph.parentOf(component);
  return parent?.type === 'COMPONENT_SET' ? parent.name : component.name;
}

/** The instance itself, then the one that it follows in the component around it, and so on. */
export function modelsOf(graph: NodeGraph, instance: DesignNode): DesignNode[] {
  const models: DesignNode[] = [];
  let node: DesignNode | undefined = instance;
  while (node?.type === 'INSTANCE' && !models.includes(node)) {
    models.push(node);
    node = graph.getNode(node.componentId ?? '');
  }
  return models;
}

/** The instances below a node, without those inside them. */
export function findInstancesBelow(graph: NodeGraph, nodeId: string): DesignNode[] {
  return layersBelow(graph, nodeId).filter(({ type }) => type === 'INSTANCE');
}

/** The component, and the set whose variant it is. Both define properties for the instance. */
export function definitionHolders(graph: NodeGraph, instance: DesignNode): DesignNode[] {
  const component = findMainComponent(graph, instance);
  const parent = component && graph.parentOf(component);
  return [parent?.type === 'COMPONENT_SET' ? parent : undefined, component].filter((holder) => holder !== undefined);
}
