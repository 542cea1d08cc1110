/*
 * Reads and sets the property values of an instance. Definitions come from its component, and
 * variant properties are added from a neighbouring set if that component is lost. Variant values
 * are read from the main component and changed by switching the instance to another one; the rest
 * are choices stored for the instance, with the definition's default as fallback.
 */
import {
  assertEditable,
  type ComponentPropertyDefinition,
  chosenPropertyValue,
  type DesignNode,
  findMainComponent,
  findSwitchableComponent,
  getComponentPropertyDefinitions,
  resolveComponent,
  setInstancePropertyValue,
} from '#design/scene';
import { fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { Variants } from './createVariants';
import { variantProperties } from './variantValues';

/** What an instance chose of what its component offers. */
export function createInstanceProperties(
  context: EditorContext,
  { switchInstanceVariant }: Pick<Variants, 'switchInstanceVariant'>,
) {
  const { recordStep } = context;

  function definitionsOf(id: string): ComponentPropertyDefinition[] {
    const { graph } = context;
    const node = graph.getNode(id);
    if (!node) return [];
    // Both sources are joined here because the setter looks properties up in this list, and would
    // otherwise ignore a variant chosen for a lost component.
    const definitions = getComponentPropertyDefinitions(graph, node);
    const other = componentInPlaceOfLost(node);
    const set = other && graph.parentOf(other);
    return set?.type === 'COMPONENT_SET' ? [...definitions, ...variantProperties(set)] : definitions;
  }

  /** Beside which an instance of a deleted component can choose another variant. */
  function componentInPlaceOfLost(instance: DesignNode): DesignNode | undefined {
    const component = findSwitchableComponent(context.graph, instance);
    // Finding the main component itself is the normal case, in which nothing needs replacing.
    return component === findMainComponent(context.graph, instance) ? undefined : component;
  }

  return {
    getInstanceComponentPropertyDefinitions: definitionsOf,
    getInstanceComponentPropertyValue(
      instanceId: string,
      { id, name, type, defaultValue }: ComponentPropertyDefinition,
    ): string {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      if (instance?.type !== 'INSTANCE') return defaultValue;
      // Has to come before the next line, which could otherwise fall back to the default and pass
      // it off as the chosen variant.
      if (type === 'VARIANT' && componentInPlaceOfLost(instance)) return '';
      // Variant values are kept by property name, other choices by property id.
      if (type === 'VARIANT') return findMainComponent(graph, instance)?.componentPropertyValues[name] ?? defaultValue;
      const value = chosenPropertyValue(graph, instance, id) ?? defaultValue;
      // A swap value is turned into the id of the component it resolves to, or stays as stored if
      // it resolves to none.
      return type === 'INSTANCE_SWAP' ? (resolveComponent(graph, value)?.id ?? value) : value;
    },
    setInstanceComponentProperty(instanceId: string, propertyId: string, value: string): void {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      const definition = definitionsOf(instanceId).find(({ id }) => id === propertyId);
      // Layers come into a slot by themselves.
      if (!instance || !definition || definition.type === 'SLOT') return;
      assertEditable(graph, instanceId);
      // A variant isn't a stored value: the instance moves to another component, so this leaves
      // before the step below.
      if (definition.type === 'VARIANT') return void switchInstanceVariant(instanceId, definition.name, value);
      recordStep(`Change ${definition.name}`, () =>
        fitChangedTexts(graph, () => setInstancePropertyValue(graph, instanceId, definition, value)),
      );
    },
  };
}
