import type { NodeGraph } from '../document/NodeGraph';
import type { SceneGraph } from '../document/SceneGraph';
import { hasEngineMetadata } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { DesignNode } from '../nodes/DesignNode';
import { instancesAround, linkOf } from './links';
import { findMainComponent } from './mainComponent';

/**
 * Whether a component is only there for the instances of a deleted one. These show its notes as their own, and can become components that people
 * made: only what lies on a hidden page counts.
 */
export function isStandIn(graph: NodeGraph, node: DesignNode): boolean {
  const isMarked = node.type === 'COMPONENT' && hasEngineMetadata(node.pluginData, NodeMetadataKeys.standIn);
  return isMarked && graph.parentOf(node)?.internalOnly === true;
}

/** Whether the instance's component was deleted, though another one may stand in for it. */
export function showsLostComponent(graph: NodeGraph, instance: DesignNode): boolean {
  const component = findMainComponent(graph, instance);
  return !component || isStandIn(graph, component);
}

/**
 * The component beside whose variants an instance can choose: its own or, if that was deleted, the one that the component around has in its place.
 */
export function findSwitchableComponent(graph: NodeGraph, instance: DesignNode): DesignNode | undefined {
  const lost = new Set<DesignNode>();
  let node: DesignNode | undefined = instance;
  while (node?.type === 'INSTANCE' && !lost.has(node)) {
    if (!showsLostComponent(graph, node)) return findMainComponent(graph, node);
    lost.add(node);
    node = graph.getNode(linkOf(node, instancesAround(graph, node)) ?? '');
  }
  return undefined;
}

/** Removes the stand-ins whose last instance has gone. */
export function removeUnusedStandIns(graph: SceneGraph): void {
  const standIns = [...graph.getAllNodes()].filter((node) => isStandIn(graph, node));
  if (!standIns.length) return;
  const offered = new Set(
    [...graph.getAllNodes()].flatMap(({ componentPropertyDefinitions, componentPropertyAssignments }) => [
      ...componentPropertyDefinitions.flatMap(({ defaultValue, preferredValues = [] }) => [
        defaultValue,
        ...preferredValues,
      ]),
      ...Object.values(componentPropertyAssignments),
    ]),
  );
  const unused = standIns.filter(({ id }) => !offered.has(id) && !graph.getInstances(id).length);
  for (const { id } of unused) graph.deleteNode(id);
  // A removed stand-in may have held the last instance of another one.
  if (unused.length) removeUnusedStandIns(graph);
}
