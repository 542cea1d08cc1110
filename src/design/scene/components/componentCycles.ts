import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { instancesAround, linkOf } from './links';
import { findMainComponent } from './mainComponent';

/** Whether an instance of the component can lie under the parent. */
export function canInstantiateInto(graph: NodeGraph, componentId: string, parentId: string): boolean {
  return graph.getNode(componentId)?.type === 'COMPONENT' && !wouldCreateComponentCycle(graph, componentId, parentId);
}

/** Whether a component would come to show itself when the node, or an instance of it, lay under the parent. */
export function wouldCreateComponentCycle(graph: NodeGraph, componentId: string, parentId: string): boolean {
  const enclosing = new Set<DesignNode>();
  graph.closest(parentId, (node) => {
    const component = node.type === 'INSTANCE' ? findMainComponent(graph, node) : node;
    if (component?.type === 'COMPONENT') enclosing.add(component);
    // A layer of an instance goes when the one that it follows leaves the component.
    const followed = node.type !== 'INSTANCE' && graph.getNode(linkOf(node, instancesAround(graph, node)) ?? '');
    if (followed) enclosing.add(followed);
    return false;
  });
  if (!enclosing.size) return false;
  const visited = new Set<DesignNode>();
  const reaches = (node: DesignNode | undefined): boolean => {
    if (!node || visited.has(node)) return false;
    visited.add(node);
    if (enclosing.has(node)) return true;
    if (node.type === 'INSTANCE' && reaches(findMainComponent(graph, node))) return true;
    return graph.getChildren(node.id).some(reaches);
  };
  return reaches(graph.getNode(componentId));
}

/** The nearest place at or above the parent that can take instances of all these components. */
export function findSafeInsertParent(graph: NodeGraph, parentId: string, componentIds: Iterable<string>): string {
  const ids = [...componentIds];
  const isSafe = ({ id, type }: DesignNode) =>
    (id === parentId || type !== 'COMPONENT_SET') && !ids.some((each) => wouldCreateComponentCycle(graph, each, id));
  return graph.closest(parentId, isSafe)?.id ?? parentId;
}
