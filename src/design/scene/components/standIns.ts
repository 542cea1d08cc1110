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

/** The hidden page with what copied layers need. In files it tells what pasting has brought. */
export const pastedPageName = 'Clipboard dependencies';

/** Removes the hidden components whose last instance has gone, as far as the studio itself has made them: stand-ins, and what came with pasted layers. */
export function removeUnusedComponents(graph: SceneGraph): void {
  const pasted = graph.getPages(true).filter(({ internalOnly, name }) => internalOnly && name === pastedPageName);
  const brought = pasted.flatMap(({ id }) => graph.getChildren(id)).filter(({ type }) => componentTypes.has(type));
  const hidden = new Set([...brought, ...[...graph.getAllNodes()].filter((node) => isStandIn(graph, node))]);
  if (!hidden.size) return;
  const offered = new Set(
    [...graph.getAllNodes()].flatMap(({ componentPropertyDefinitions, componentPropertyAssignments }) => [
      ...componentPropertyDefinitions.flatMap(({ defaultValue, preferredValues = [] }) => [
        defaultValue,
        ...preferredValues,
      ]),
      ...Object.values(componentPropertyAssignments),
    ]),
  );
  const isUsed = (id: string) => offered.has(id) || graph.getInstances(id).length > 0;
  // A set goes with all its variants.
  const unused = [...hidden].filter(({ id, childIds }) => ![id, ...childIds].some(isUsed));
  for (const { id } of unused) graph.deleteNode(id);
  for (const { id } of pasted) if (!graph.getChildren(id).length) graph.deleteNode(id);
  // One of them may have held the last instance of another.
  if (unused.length) removeUnusedComponents(graph);
}

const componentTypes: ReadonlySet<string> = new Set(['COMPONENT', 'COMPONENT_SET']);
