import {
  assertEditable,
  type ComponentPropertyDefinition,
  chosenPropertyValue,
  findMainComponent,
  getComponentPropertyDefinitions,
  resolveComponent,
  setInstancePropertyValue,
} from '#design/scene';
import { fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { Variants } from './createVariants';

/** What an instance chose of what its component offers. */
export function createInstanceProperties(
  context: EditorContext,
  { switchInstanceVariant }: Pick<Variants, 'switchInstanceVariant'>,
) {
  const { recordStep } = context;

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
      if (type === 'VARIANT') return findMainComponent(graph, instance)?.componentPropertyValues[name] ?? defaultValue;
      const value = chosenPropertyValue(graph, instance, id) ?? defaultValue;
      return type === 'INSTANCE_SWAP' ? (resolveComponent(graph, value)?.id ?? value) : value;
    },
    setInstanceComponentProperty(instanceId: string, propertyId: string, value: string): void {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      const definition = definitionsOf(instanceId).find(({ id }) => id === propertyId);
      // Layers come into a slot by themselves.
      if (!instance || !definition || definition.type === 'SLOT') return;
      assertEditable(graph, instanceId);
      if (definition.type === 'VARIANT') return void switchInstanceVariant(instanceId, definition.name, value);
      recordStep(`Change ${definition.name}`, () =>
        fitChangedTexts(graph, () => setInstancePropertyValue(graph, instanceId, definition, value)),
      );
    },
  };
}
