/*
 * Moves an instance from one variant of a set to another by changing the value of one property,
 * and tells which values lead to a variant. Both commands take the complete values of the
 * instance's switchable component, replace one, and look for a variant with that combination.
 * After a swap, values chosen on the instance are carried over to the matching properties of the
 * new variant.
 */
import {
  assertEditable,
  type ComponentPropertyDefinition,
  type DesignNode,
  findMainComponent,
  findPropertyReferences,
  findSwitchableComponent,
  getComponentPropertyDefinitions,
  sameProperty,
  setInstancePropertyValue,
} from '#design/scene';
import { fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { VariantOutcome } from './createVariants';
import { type VariantValues, valuesOf } from './variantValues';

interface VariantSets {
  setAround(variant: DesignNode | undefined): DesignNode | undefined;
  variantsOf(setId: string): readonly DesignNode[];
  findVariantByValues(setId: string, values: VariantValues): DesignNode | undefined;
}

/** Instances that switch between the variants of a set. */
export function createVariantSwitching(
  context: EditorContext,
  { setAround, variantsOf, findVariantByValues }: VariantSets,
) {
  /** Variants can have the same property under ids of their own. */
  function chooseAgain(
    instance: DesignNode,
    definition: ComponentPropertyDefinition,
    before: ComponentPropertyDefinition,
  ): void {
    // The choice is stored under the old id and has to be written under the new one. It is carried
    // over only if something in the instance refers to the new property, and slots are left out.
    const value = instance.componentPropertyAssignments[before.id];
    const isUsed = value !== undefined && findPropertyReferences(context.graph, instance, definition.id).length > 0;
    if (isUsed && definition.type !== 'SLOT') setInstancePropertyValue(context.graph, instance.id, definition, value);
  }

  return {
    /** Shows the variant with another value, with all that was chosen for the instance. */
    switchInstanceVariant(instanceId: string, name: string, value: string): VariantOutcome {
      const { graph } = context;
      const instance = graph.getNode(instanceId);
      const component = instance && findSwitchableComponent(graph, instance);
      const set = setAround(component);
      if (!instance || !component || !set) return { kind: 'invalid' };
      assertEditable(graph, instanceId);
      // With Size=S, State=On, asking for State=Off looks for Size=S, State=Off. If no variant has
      // that, the answer carries the combination that was sought.
      const requested = { ...valuesOf(component, set), [name]: value };
      const found = findVariantByValues(set.id, requested);
      if (!found) return { kind: 'unavailable', requested };
      const shown = findMainComponent(graph, instance);
      // Compared with the component shown, not with the one the values came from, so an instance
      // whose main component is a different one can still be swapped.
      if (found === shown) return { kind: 'unchanged', componentId: found.id };
      // Must be read before the swap, after which the instance has the definitions of the new
      // variant.
      const before = getComponentPropertyDefinitions(graph, instance);
      context.recordStep('Switch variant', () => {
        fitChangedTexts(graph, () => {
          // Nobody knows any more what a deleted variant was called.
          graph.swapInstanceComponent(instanceId, found.id, { keepName: shown !== component });
          for (const definition of getComponentPropertyDefinitions(graph, instance))
            chooseAgain(instance, definition, sameProperty(before, definition) ?? definition);
        });
      });
      return { kind: 'changed', componentId: found.id };
    },

    getVariantOptionAvailability(instanceId: string, name: string): { value: string; available: boolean }[] {
      const instance = context.graph.getNode(instanceId);
      const component = instance && findSwitchableComponent(context.graph, instance);
      const set = setAround(component);
      if (!component || !set) return [];
      // Lists values that variants use; an option that is merely declared is left out.
      const used = new Set(variantsOf(set.id).flatMap((each) => each.componentPropertyValues[name] || []));
      // Availability depends on the other values of the current variant. "Large" is listed but
      // unavailable if it exists only in combination with another State.
      return [...used].map((value) => ({
        value,
        available: findVariantByValues(set.id, { ...valuesOf(component, set), [name]: value }) !== undefined,
      }));
    },
  };
}
