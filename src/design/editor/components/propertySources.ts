import {
  type ComponentPropertyReference,
  type ComponentPropertyType,
  canInstantiateInto,
  type DesignNode,
  findOwningComponent,
  resolveComponent,
  type SceneGraph,
} from '#design/scene';
import { fitChangedTexts, withTextLayout } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

export type PropertyField = Exclude<ComponentPropertyReference['field'], 'SLOT_CONTENT'>;

export function isPropertyValue(graph: SceneGraph, type: ComponentPropertyType, value: string): boolean {
  if (type === 'BOOLEAN') return value === 'true' || value === 'false';
  return type === 'TEXT' || (type === 'INSTANCE_SWAP' && resolveComponent(graph, value) !== null);
}

/** Whether a layer of a component can show the value. */
export function acceptsSourceValue(graph: SceneGraph, node: DesignNode, field: PropertyField, value: string): boolean {
  if (field !== 'INSTANCE_SWAP')
    return field === 'VISIBLE' ? isPropertyValue(graph, 'BOOLEAN', value) : node.type === 'TEXT';
  const component = resolveComponent(graph, value);
  return node.type === 'INSTANCE' && component !== null && canInstantiateInto(graph, component.id, node.parentId ?? '');
}

export function applySourceValue(
  { graph }: EditorContext,
  node: DesignNode,
  field: PropertyField,
  value: string,
): void {
  if (field === 'VISIBLE') graph.updateNode(node.id, { visible: value === 'true' });
  else if (field === 'TEXT') writeText(graph, node, value);
  else {
    const component = resolveComponent(graph, value);
    if (component && component.id !== node.componentId)
      fitChangedTexts(graph, () => graph.swapInstanceComponent(node.id, component.id));
  }
}

/** What a layer's field follows. A file has room for one of the two, so the later one takes the place of the earlier. */
const boundFields: Partial<Record<ComponentPropertyReference['field'], string>> = { TEXT: 'text', VISIBLE: 'visible' };

/** Whether the layer's field follows a variable, so that it can follow no property. */
export function isBound({ boundVariables }: DesignNode, field: ComponentPropertyReference['field']): boolean {
  return Object.hasOwn(boundVariables, boundFields[field] ?? '');
}

/** For a field that comes to follow a property. */
export function leaveVariable(graph: SceneGraph, { id }: DesignNode, field: PropertyField): void {
  const bound = boundFields[field];
  if (bound) graph.unbindVariable(id, bound);
}

/** For a field that comes to follow a variable. What a layer of an instance can follow is for the component to say. */
export function leaveProperty(graph: SceneGraph, node: DesignNode, bound: string): void {
  const { componentPropertyReferences: links } = node;
  const others = links.filter(({ field }) => boundFields[field] !== bound);
  if (others.length < links.length && findOwningComponent(graph, node))
    graph.updateNode(node.id, { componentPropertyReferences: others });
}

/** With the size and the letters along a path that follow from it. */
export function writeText(graph: SceneGraph, node: DesignNode, text: string): void {
  if (text !== node.text) graph.updateNode(node.id, withTextLayout(graph, node, { text }));
}
