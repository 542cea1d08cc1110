import type { NodeGraph } from '../document/NodeGraph';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { isSlotAssigned } from '../slots/slotFrames';
import type { ComponentPropertyReference } from './ComponentProperty';
import { choiceInInstance } from './hasOwnValue';
import { definitionHolders, modelsOf } from './mainComponent';
import { showsLostComponent } from './standIns';

/** The nearest instance around the node that offers a property: its choice counts, or else the default. */
export function choosingInstance(graph: NodeGraph, node: DesignNode, propertyId: string): DesignNode | undefined {
  let isOwnContent = false;
  for (let each = graph.parentOf(node); each; each = graph.parentOf(each)) {
    if (isSlotAssigned(graph, each)) isOwnContent = true;
    if (each.type !== 'INSTANCE') continue;
    // It chose for what comes with its component, not for what it has put into a slot.
    if (!isOwnContent && settlesProperty(graph, each, propertyId)) return each;
    isOwnContent = false;
  }
  return undefined;
}

/** Whether what the instance's layers show of a property is between the instance and its component, whatever those around say. */
export function settlesProperty(graph: NodeGraph, instance: DesignNode, propertyId: string): boolean {
  return (
    Object.hasOwn(instance.componentPropertyAssignments, propertyId) ||
    // Nobody knows any more what such a component defined.
    showsLostComponent(graph, instance) ||
    definitionHolders(graph, instance).some(({ componentPropertyDefinitions }) =>
      componentPropertyDefinitions.some(({ id }) => id === propertyId),
    )
  );
}

/** What an instance shows of a property: as it chose, or the one that it follows in the component around; undefined where the default counts. */
export function chosenPropertyValue(graph: NodeGraph, instance: DesignNode, propertyId: string): string | undefined {
  const chooser = modelsOf(graph, instance).find((each) =>
    Object.hasOwn(each.componentPropertyAssignments, propertyId),
  );
  return chooser?.componentPropertyAssignments[propertyId];
}

/** The fields of a node that follow what instances around it chose. */
export interface PropertyValues {
  text?: string;
  visible?: boolean;
  componentId?: string;
}

export function propertyValuesOf(
  graph: NodeGraph,
  node: DesignNode,
  references: DesignNode['componentPropertyReferences'] = node.componentPropertyReferences,
): PropertyValues {
  const values: PropertyValues = {};
  for (const { propertyId, field } of references) {
    const chooser = field === 'SLOT_CONTENT' ? undefined : choosingInstance(graph, node, propertyId);
    const value = chooser?.componentPropertyAssignments[propertyId];
    if (value === undefined || followsVariable(graph, node, field)) continue;
    if (field === 'VISIBLE') values.visible = value === 'true';
    else if (field === 'INSTANCE_SWAP') values.componentId = value;
    else if (node.type === 'TEXT') values.text = value;
  }
  return values;
}

/** Whether somebody has given the layer a variable in its instance, which then counts more than what the instance chose. */
function followsVariable(graph: NodeGraph, node: DesignNode, field: ComponentPropertyReference['field']): boolean {
  if (field !== 'TEXT' && field !== 'VISIBLE') return false;
  const bound = field === 'TEXT' ? 'text' : 'visible';
  return node.boundVariables[bound] !== undefined && choiceInInstance(graph, node, bound) === 'variable';
}

/** Shows in a new layer, and in all that it holds, what the instances around it chose. */
export function applyPropertyValues(graph: SceneGraph, layer: DesignNode): void {
  const { componentId, ...values } = propertyValuesOf(graph, layer);
  if (values.visible === layer.visible) delete values.visible;
  if (values.text === layer.text) delete values.text;
  if (Object.keys(values).length) graph.updateNode(layer.id, values);
  if (componentId && componentId !== layer.componentId) graph.swapInstanceComponent(layer.id, componentId);
  for (const child of graph.getChildren(layer.id)) applyPropertyValues(graph, child);
}
