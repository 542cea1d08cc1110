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
  return createCycleCheck(graph, [componentId])(parentId);
}

/** The same for several nodes together, and for as many parents as there are: what the nodes hold and show is looked through only once. */
export function createCycleCheck(graph: NodeGraph, nodeIds: readonly string[]): (parentId: string) => boolean {
  let reached: Set<DesignNode> | undefined;
  return (parentId) => {
    const enclosing = componentsAround(graph, parentId);
    if (!enclosing.length) return false;
    reached ??= reachedFrom(graph, nodeIds);
    return enclosing.some((node) => reached?.has(node));
  };
}

/** All that would come to show what lies under the parent. */
function componentsAround(graph: NodeGraph, parentId: string): DesignNode[] {
  const enclosing: DesignNode[] = [];
  graph.closest(parentId, (node) => {
    const component = node.type === 'INSTANCE' ? findMainComponent(graph, node) : node;
    if (component?.type === 'COMPONENT') enclosing.push(component);
    // A layer of an instance goes when the one that it follows leaves the component.
    const followed = node.type !== 'INSTANCE' && graph.getNode(linkOf(node, instancesAround(graph, node)) ?? '');
    if (followed) enclosing.push(followed);
    return false;
  });
  return enclosing;
}

/** The nodes with all that they hold, and with the components that show in them. */
function reachedFrom(graph: NodeGraph, nodeIds: readonly string[]): Set<DesignNode> {
  const reached = new Set<DesignNode>();
  const visit = (node: DesignNode | undefined) => {
    if (!node || reached.has(node)) return;
    reached.add(node);
    if (node.type === 'INSTANCE') visit(findMainComponent(graph, node));
    graph.getChildren(node.id).forEach(visit);
  };
  graph.getNodes(nodeIds).forEach(visit);
  return reached;
}

/** The nearest place at or above the parent that can take instances of all these components. */
export function findSafeInsertParent(graph: NodeGraph, parentId: string, componentIds: Iterable<string>): string {
  const ids = [...componentIds];
  const isSafe = ({ id, type }: DesignNode) =>
    (id === parentId || type !== 'COMPONENT_SET') && !ids.some((each) => wouldCreateComponentCycle(graph, each, id));
  return graph.closest(parentId, isSafe)?.id ?? parentId;
}
