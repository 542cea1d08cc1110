import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { bindingName } from './bindingNames';
import { instancesAround, linkOf } from './links';
import { overridesOf } from './overrides';

/** What counts for a field that can follow a variable: a value that was set by hand, or the variable. */
type Choice = 'value' | 'variable';

/** Whether the layer, or else the one that it follows in its component, has a value of its own and not what its variable says. */
export function hasOwnValue(graph: NodeGraph, node: DesignNode, field: string): boolean {
  const visited = new Set<DesignNode>();
  let layer: DesignNode | undefined = node;
  while (layer && !visited.has(layer)) {
    visited.add(layer);
    const choice = choiceInInstance(graph, layer, field);
    if (choice) return choice === 'value';
    layer = graph.getNode(linkOf(layer, instancesAround(graph, layer)) ?? '');
  }
  return false;
}

/** What the instances around a layer, the nearest first, have chosen for it; undefined where it follows its component. */
export function choiceInInstance(graph: NodeGraph, node: DesignNode, field: string): Choice | undefined {
  const around = instancesAround(graph, node);
  for (const instance of node.type === 'INSTANCE' ? [node, ...around] : around) {
    const fields = overridesOf(instance.instanceOverrides, instance.id, node.id);
    // Whoever sets a value by hand takes the variable away.
    if (fields?.get(bindingName(field))) return 'variable';
    if (fields?.has(field)) return 'value';
  }
  return undefined;
}
