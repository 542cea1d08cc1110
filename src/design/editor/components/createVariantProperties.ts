/*
 * Edits the properties that a component set declares and keeps its variants in line with them.
 * Definitions lie on the set, whereas each variant holds its values by property name, not by id,
 * so renaming or removing a variant property has to rewrite both. Commands look up the set through
 * editableSet, check their input, and then write the definition before the values within one step.
 * That order matters because setValues forms the names of variants from what the set declares at
 * that moment. The queries at the end change nothing.
 */
import { isDeepEqual } from '#basics';
import {
  assertEditable,
  type ComponentPropertyDefinition,
  type ComponentPropertyType,
  type DesignNode,
  newPropertyId,
  removeComponentProperty,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { VariantOutcome } from './createVariants';
import { replaceDefinition } from './propertyDefinitions';
import { type VariantValues, valuesOf, variantProperties } from './variantValues';

interface VariantTools {
  variantsOf(setId: string): DesignNode[];
  setValues(variant: DesignNode, set: DesignNode, values: VariantValues): void;
  getVariantOptions(setId: string, propertyId: string): string[];
  /**
   * The second argument stands in for the set's own variants, which lets removeVariantValue test
   * values before they are written.
   */
  conflictsOf(set: DesignNode, variants?: DesignNode[]): { values: VariantValues; componentIds: string[] }[];
}

/** The properties of a set of components, and the values that each can have. Commands that refuse answer with false. */
export function createVariantProperties(
  context: EditorContext,
  { variantsOf, setValues, getVariantOptions, conflictsOf }: VariantTools,
) {
  const { recordStep } = context;

  function editableSet(id: string): DesignNode | undefined {
    const { graph } = context;
    const set = graph.getNode(id);
    if (set?.type !== 'COMPONENT_SET') return undefined;
    // Variants are checked along with their set, since a changed property rewrites their values
    // and names. The result is ignored, so assertEditable can refuse only by throwing.
    for (const each of [set, ...variantsOf(id)]) assertEditable(graph, each.id);
    return set;
  }

  const write = (set: DesignNode, componentPropertyDefinitions: ComponentPropertyDefinition[]) =>
    context.graph.updateNode(set.id, { componentPropertyDefinitions });

  /** Declares the values that variants have come to use. */
  function reconcileOptions(set: DesignNode): void {
    const definitions = set.componentPropertyDefinitions.map((definition) => {
      if (definition.type !== 'VARIANT') return definition;
      // These are the declared options plus those in use. With "Small" declared and a variant
      // using "Large", the list becomes "Small", "Large". A default that is in the list stays;
      // otherwise the first option takes its place, or an empty string if there is none.
      const variantOptions = getVariantOptions(set.id, definition.id);
      const isDeclared = variantOptions.includes(definition.defaultValue);
      return {
        ...definition,
        variantOptions,
        defaultValue: isDeclared ? definition.defaultValue : (variantOptions[0] ?? ''),
      };
    });
    // Without a difference the set isn't written, so calling this again does no harm.
    if (!isDeepEqual(definitions, set.componentPropertyDefinitions)) write(set, definitions);
  }

  // The set must already declare what the new values refer to. Options are reconciled after the
  // last variant, when every value in use is known.
  function changeValues(set: DesignNode, change: (values: VariantValues) => VariantValues): void {
    for (const variant of variantsOf(set.id)) setValues(variant, set, change(variant.componentPropertyValues));
    reconcileOptions(set);
  }

  // Compares with properties of every type, not just variant ones. A rename passes the property's
  // own id, so that it doesn't collide with itself.
  const isNamed = (set: DesignNode, name: string, exceptId?: string) =>
    set.componentPropertyDefinitions.some((each) => each.name === name && each.id !== exceptId);

  // Undefined for an id that is no set, and for a property that isn't among the variant
  // properties. The options include values that variants use without a declaration.
  function propertyOf(setId: string, propertyId: string) {
    const set = editableSet(setId);
    const property = set && variantProperties(set).find(({ id }) => id === propertyId);
    return property && { set, property, options: getVariantOptions(setId, propertyId) };
  }

  return {
    reconcileOptions,
    getComponentSetPropertyDefs(setId: string): readonly ComponentPropertyDefinition[] {
      const set = context.graph.getNode(setId);
      return set?.type === 'COMPONENT_SET' ? set.componentPropertyDefinitions : [];
    },

    addPropertyDefinition(
      setId: string,
      text: string,
      type: ComponentPropertyType = 'VARIANT',
      defaultValue = '',
    ): string | undefined {
      const set = editableSet(setId);
      const name = text.trim();
      if (!set || !name || isNamed(set, name)) return undefined;
      const id = newPropertyId();
      // A new variant property starts with its default as the sole option, and the step below
      // gives that value to every variant. Adding "Size" with "Large" declares "Large" and sets
      // Size to "Large" throughout. Other types leave the variants alone.
      const options = type === 'VARIANT' ? { variantOptions: [defaultValue] } : {};
      recordStep('Add property', () => {
        write(set, [...set.componentPropertyDefinitions, { id, name, type, defaultValue, ...options }]);
        if (type === 'VARIANT') changeValues(set, (values) => ({ ...values, [name]: defaultValue }));
      });
      return id;
    },
    removePropertyDefinition(setId: string, propertyId: string): boolean {
      const set = editableSet(setId);
      const definition = set?.componentPropertyDefinitions.find(({ id }) => id === propertyId);
      if (!set || !definition) return false;
      recordStep('Remove property', () => {
        removeComponentProperty(context.graph, setId, propertyId);
        // Taking the key out by the old name works because the definition was read before its
        // removal. The names of variants are then formed without the property.
        if (definition.type === 'VARIANT') changeValues(set, ({ [definition.name]: _removed, ...values }) => values);
      });
      return true;
    },
    renamePropertyDefinition(setId: string, propertyId: string, text: string): boolean {
      const set = editableSet(setId);
      const definition = set?.componentPropertyDefinitions.find(({ id }) => id === propertyId);
      const name = text.trim();
      if (!set || !definition || !name || isNamed(set, name, propertyId)) return false;
      // Nothing to do counts as success, and no step is recorded.
      if (name === definition.name) return true;
      recordStep('Rename property', () => {
        replaceDefinition(context.graph, set, { ...definition, name });
        // Moves the value from the old key to the new one; a variant that had none gets an empty
        // string.
        if (definition.type === 'VARIANT')
          changeValues(set, ({ [definition.name]: value = '', ...values }) => ({ ...values, [name]: value }));
      });
      return true;
    },
    reorderPropertyDefinitions(setId: string, order: readonly string[]): boolean {
      const set = editableSet(setId);
      const ids = set?.componentPropertyDefinitions.map(({ id }) => id);
      // The order must hold exactly the ids of the set. Sorted copies are compared, so a missing,
      // unknown or repeated id is refused: "a", "a" doesn't pass for "a", "b".
      if (!set || !isDeepEqual(ids?.sort(), [...order].sort())) return false;
      const definitions = set.componentPropertyDefinitions.toSorted(
        (a, b) => order.indexOf(a.id) - order.indexOf(b.id),
      );
      if (isDeepEqual(definitions, set.componentPropertyDefinitions)) return true;
      recordStep('Reorder properties', () => {
        write(set, definitions);
        // The values stay as they are. They are set again because setValues also forms the name,
        // which depends on the set's definitions.
        for (const variant of variantsOf(setId)) setValues(variant, set, variant.componentPropertyValues);
      });
      return true;
    },

    addVariantValue(setId: string, propertyId: string, text: string): boolean {
      const found = propertyOf(setId, propertyId);
      const value = text.trim();
      if (!found || !value || found.options.includes(value)) return false;
      const { set, property, options } = found;
      // Only the declaration grows; no variant takes the value yet.
      recordStep('Add variant value', () =>
        replaceDefinition(context.graph, set, { ...property, variantOptions: [...options, value] }),
      );
      return true;
    },
    renameVariantValue(setId: string, propertyId: string, old: string, text: string): boolean {
      const found = propertyOf(setId, propertyId);
      const value = text.trim();
      // A name that is already an option is refused, since two values would merge into one. That
      // includes the old name itself.
      if (!found?.options.includes(old) || !value || found.options.includes(value)) return false;
      const { set, property, options } = found;
      const renamed = (each: string) => (each === old ? value : each);
      recordStep('Rename variant value', () => {
        const defaultValue = renamed(property.defaultValue);
        // The definition goes first, or reconcileOptions at the end of changeValues would find the
        // old value still declared. Renaming "Small" to "S" turns "Small", "Large" into "S",
        // "Large" in the same places, and a default of "Small" follows.
        replaceDefinition(context.graph, set, { ...property, variantOptions: options.map(renamed), defaultValue });
        changeValues(set, (values) => ({ ...values, [property.name]: renamed(values[property.name] ?? '') }));
      });
      return true;
    },
    /** The first becomes the one that new instances show. */
    reorderVariantValues(setId: string, propertyId: string, values: readonly string[]): boolean {
      const found = propertyOf(setId, propertyId);
      if (!found || !isDeepEqual([...values].sort(), [...found.options].sort())) return false;
      const { set, property, options } = found;
      if (isDeepEqual(values, options)) return true;
      recordStep('Reorder variant values', () =>
        replaceDefinition(context.graph, set, {
          ...property,
          variantOptions: [...values],
          defaultValue: values[0] ?? '',
        }),
      );
      return true;
    },
    /** Variants that have the value take the replacement, unless two would be alike then. */
    removeVariantValue(setId: string, propertyId: string, value: string, replacement?: string): VariantOutcome {
      const found = propertyOf(setId, propertyId);
      if (!found?.options.includes(value)) return { kind: 'invalid' };
      const { set, property, options } = found;
      const { name } = property;
      const rest = options.filter((each) => each !== value);
      const users = variantsOf(setId).filter((variant) => variant.componentPropertyValues[name] === value);
      // A value in use needs a replacement, which must be one of the remaining options. An unused
      // value can go without one.
      if (users.length && (replacement === undefined || !rest.includes(replacement))) return { kind: 'invalid' };
      const replaced = (values: VariantValues) =>
        values[name] === value && replacement !== undefined ? { ...values, [name]: replacement } : values;
      // Copies with the values they would have, so that conflicts show up before anything is
      // recorded. If Size=S, State=On and Size=L, State=On exist, replacing S by L makes them
      // alike.
      const preview = variantsOf(setId).map((variant) => ({
        ...variant,
        componentPropertyValues: replaced(variant.componentPropertyValues),
      }));
      // Variants that were alike before don't block the removal, unless one that has the removed
      // value is in their group.
      const alike = conflictsOf(set, preview).filter(({ componentIds }) =>
        users.some(({ id }) => componentIds.includes(id)),
      );
      if (alike.length) return { kind: 'conflict', componentIds: alike.flatMap(({ componentIds }) => componentIds) };
      recordStep('Remove variant value', () => {
        // With options "S", "L" and default "S", removing "S" without a replacement makes "L" the
        // default. A replacement that isn't an option gets here only if no variant has the value,
        // and reconcileOptions then puts the first option in its place.
        const defaultValue = property.defaultValue === value ? (replacement ?? rest[0] ?? '') : property.defaultValue;
        replaceDefinition(context.graph, set, { ...property, variantOptions: rest, defaultValue });
        changeValues(set, replaced);
      });
      return { kind: 'changed' };
    },

    /** The values that variants have, by property. */
    collectVariantOptions(setId: string): Map<string, Set<string>> {
      const set = context.graph.getNode(setId);
      // Missing and empty values are dropped. Options that are declared but unused don't appear,
      // unlike in getVariantOptions.
      return new Map(
        (set ? variantProperties(set) : []).map(({ name }) => [
          name,
          new Set(variantsOf(setId).flatMap((variant) => variant.componentPropertyValues[name] || [])),
        ]),
      );
    },
    /** Variants that can't be told apart. */
    getComponentSetVariantConflicts(setId: string) {
      const set = context.graph.getNode(setId);
      return set ? conflictsOf(set) : [];
    },
    validateComponentSet(setId: string) {
      const set = context.graph.getNode(setId);
      if (!set) return [];
      const missing = variantProperties(set).flatMap(({ id, name }) => {
        // A value of nothing but spaces counts as missing.
        const without = variantsOf(setId).filter((variant) => !valuesOf(variant, set)[name].trim());
        const componentIds = without.map((variant) => variant.id);
        return without.length
          ? [{ kind: 'missing-value' as const, propertyId: id, propertyName: name, componentIds }]
          : [];
      });
      // A variant can appear under both kinds, for instance when two variants lack the same value.
      return [...missing, ...conflictsOf(set).map((each) => ({ kind: 'duplicate-combination' as const, ...each }))];
    },
  };
}
