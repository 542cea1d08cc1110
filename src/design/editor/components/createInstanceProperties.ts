import {
  assertEditable,
  type ComponentPropertyDefinition,
  findPropertyReferences,
  getComponentPropertyDefinitions,
  resolveComponent,
  setInstancePropertyValue,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { Variants } from './createVariants';
import { writeText } from './propertySources';

/** What an instance chose of what its component offers. */
export function createInstanceProperties(
  context: EditorContext,
  { switchInstanceVariant }: Pick<Variants, 'switchInstanceVariant'>,
) {
  const { recordStep, runLayoutForNode } = context;

  const definitionsOf = (id: string) => {
    const node = context.graph.getNode(id);
    return node ? getComponentPropertyDefinitions(context.graph, node) : [];
  };

  return {
    getInstanceComponentPropertyDefinitions: definitionsOf,
    getInstanceComponentPropertyValue(
      instanceId: string,
      { id, name, type, defaultValue }: ComponentPropertyDefinition,
    ): string {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      if (instance?.type !== 'INSTANCE') return defaultValue;
      if (type === 'VARIANT') return graph.getMainComponent(instanceId)?.componentPropertyValues[name] ?? defaultValue;
      const value = instance.componentPropertyAssignments[id] ?? defaultValue;
      return type === 'INSTANCE_SWAP' ? (resolveComponent(graph, value)?.id ?? value) : value;
    },
    setInstanceComponentProperty(instanceId: string, propertyId: string, value: string): void {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      const definition = definitionsOf(instanceId).find(({ id }) => id === propertyId);
      if (!instance || !definition) return;
      assertEditable(graph, instanceId);
      if (definition.type === 'VARIANT') return void switchInstanceVariant(instanceId, definition.name, value);
      recordStep(`Change ${definition.name}`, () => {
        if (!setInstancePropertyValue(graph, instanceId, definition, value)) return;
        for (const { node, field } of findPropertyReferences(graph, instance, propertyId))
          if (field === 'TEXT') writeText(graph, node, node.text);
        runLayoutForNode(instanceId);
      });
    },
  };
}
