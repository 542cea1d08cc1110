/*
 * Builds an instance in two steps: first the node itself, with copies of the synced fields at the
 * wanted scale, then its layers, which are filled in from the component.
 */
import type { NodeGraph } from '../document/NodeGraph';
import { cloneField } from '../nodes/cloneNodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { canInstantiateInto } from './componentCycles';
import { populateInstanceChildren, scaledTo } from './copyIntoInstance';
import { INSTANCE_SYNC_FIELDS } from './syncFields';

/** null when the component can't show itself there. */
export function createInstance(
  graph: NodeGraph,
  componentId: string,
  parentId: string,
  overrides: Partial<DesignNode>,
): DesignNode | null {
  const component = graph.getNode(componentId);
  if (!component || !canInstantiateInto(graph, componentId, parentId)) return null;
  const source = scaledTo(component, overrides.componentScale ?? 1);
  const fields = Object.fromEntries(INSTANCE_SYNC_FIELDS.map((field) => [field, cloneField(field, source[field])]));
  // Later entries win: `overrides` may replace the synced fields, the scales and the name, but not
  // `componentId`, which comes last.
  const instance = graph.createNode('INSTANCE', parentId, {
    ...fields,
    variableBindingScales: { ...source.variableBindingScales },
    name: component.name,
    ...overrides,
    componentId,
  });
  populateInstanceChildren(graph, instance, component);
  return instance;
}
