/*
 * Creates component sets and adds, copies, renames and removes their variants, keeping values,
 * names and places consistent. The set declares the properties, a variant holds its values by
 * property name, and setValues writes those values together with the name formed from them. The
 * helpers here are handed to createVariantProperties and createVariantSwitching, whose commands
 * are returned along with the ones below. Within a step, definitions come before values, and
 * reconcileOptions afterwards declares values that are new.
 */
import { formatVariantName } from '#design/formats';
import {
  assertEditable,
  boundsInNodeSpace,
  compareByPosition,
  type DesignNode,
  firstComponentChild,
  newPropertyId,
  rectsOverlap,
  type Stroke,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { Structure } from '../structure/createStructure';
import { createVariantProperties } from './createVariantProperties';
import { createVariantSwitching } from './createVariantSwitching';
import { resizeSet } from './resizeSet';
import { inferVariants, readVariantName, type VariantValues, valuesOf, variantProperties } from './variantValues';

export type Variants = ReturnType<typeof createVariants>;

/**
 * A conflict names the variants involved, and an unavailable result the combination that was asked
 * for, so that a caller can tell the user more than that it failed.
 */
export type VariantOutcome =
  | { readonly kind: 'changed' | 'unchanged'; readonly componentId?: string }
  | { readonly kind: 'conflict'; readonly componentIds: readonly string[] }
  | { readonly kind: 'unavailable'; readonly requested: VariantValues }
  | { readonly kind: 'invalid' };

/** Sets of components that differ in a few values. */
export function createVariants(
  context: EditorContext,
  { wrapSelectionInContainer }: Pick<Structure, 'wrapSelectionInContainer'>,
) {
  const { recordStep, setSelectedIds } = context;
  const variantsOf = (setId: string) => context.graph.getChildren(setId).filter(({ type }) => type === 'COMPONENT');
  const setAround = (variant: DesignNode | undefined) => {
    const parent = variant?.type === 'COMPONENT' ? context.graph.parentOf(variant) : undefined;
    return parent?.type === 'COMPONENT_SET' ? parent : undefined;
  };

  // A value that a variant lacks counts as empty, and properties not mentioned in the values
  // aren't compared. If several variants fit, the first by position wins.
  function findVariantByValues(setId: string, values: VariantValues): DesignNode | undefined {
    const has = ({ componentPropertyValues }: DesignNode) =>
      Object.entries(values).every(([name, value]) => (componentPropertyValues[name] ?? '') === value);
    return variantsOf(setId).sort(compareByPosition).find(has);
  }

  function setValues(variant: DesignNode, set: DesignNode, componentPropertyValues: VariantValues): void {
    // The name is formed from the values about to be written, not from those the variant still
    // has. Without variant properties there is nothing to form it from, so the name stays.
    const named = variantProperties(set).length
      ? { name: formatVariantName(valuesOf({ ...variant, componentPropertyValues }, set)) }
      : {};
    context.graph.updateNode(variant.id, { componentPropertyValues, ...named });
  }

  /** A set around components, which stand in it with some room. */
  function wrapInSet(components: readonly DesignNode[]): string | null {
    const { graph, state } = context;
    // Needs at least one component, whose parent, or else the current page, gives the coordinates.
    // Components that span 100 by 50 at (30, 40) get a set of 140 by 90 at (10, 20).
    const { x, y, width, height } = boundsInNodeSpace(components, components[0].parentId ?? state.currentPageId, graph);
    // The name is the part before the first slash: "Button/Small" gives "Button".
    return wrapSelectionInContainer('COMPONENT_SET', components, {
      name: components[0].name.split('/')[0].trim() || 'Component Set',
      x: x - margin,
      y: y - margin,
      width: width + 2 * margin,
      height: height + 2 * margin,
      strokes: [setBorder],
      cornerRadius: 5,
    });
  }

  /** A set whose only variant is this component. Its own properties are the set's from now on. */
  function makeSetOf(component: DesignNode): DesignNode | undefined {
    const { graph } = context;
    const set = graph.getNode(wrapInSet([component]) ?? '');
    if (!set) return undefined;
    // The set takes over the definitions before they are cleared on the component, and before
    // addFirstProperty, which puts the new property in front of those the set has by then.
    graph.updateNode(set.id, { componentPropertyDefinitions: component.componentPropertyDefinitions });
    graph.updateNode(component.id, { componentPropertyDefinitions: [] });
    addFirstProperty(set, ['Default']);
    return set;
  }

  /** With a value for each variant. */
  function addFirstProperty(set: DesignNode, variantOptions: readonly string[]): void {
    const name = 'Property 1';
    const first = {
      id: newPropertyId(),
      name,
      type: 'VARIANT',
      defaultValue: variantOptions[0],
      variantOptions,
    } as const;
    // The definition must be there before the loop, as setValues reads it to form names. Options
    // go to variants by position, so there must be one for each variant, in the order of
    // variantsOf. The first is also the default.
    context.graph.updateNode(set.id, { componentPropertyDefinitions: [first, ...set.componentPropertyDefinitions] });
    for (const [k, variant] of variantsOf(set.id).entries()) setValues(variant, set, { [name]: variantOptions[k] });
  }

  /** Gives a set the properties that the names of its variants say. Answers whether they say any. */
  function takeNamedProperties(set: DesignNode, variants: readonly DesignNode[] = variantsOf(set.id)): boolean {
    const { graph } = context;
    const inferred = inferVariants(variants.map(({ name }) => name));
    const others = set.componentPropertyDefinitions;
    // A property name that the set already has is refused, as values are stored by name and two
    // properties would share them. Nothing has been written by then.
    if (!inferred || inferred.definitions.some(({ name }) => others.some((other) => other.name === name))) return false;
    const { definitions, values, names } = inferred;
    graph.updateNode(set.id, { componentPropertyDefinitions: [...definitions, ...others] });
    // Values and names are matched by position, in the order in which the names went into
    // inferVariants.
    for (const [k, { id }] of variants.entries())
      graph.updateNode(id, { componentPropertyValues: values[k], name: names[k] });
    return true;
  }

  /** Components whose names say no values can lie in a set, too. They are told apart by their whole names, or by numbers. */
  function tellVariantsApart(set: DesignNode): void {
    // Stops if the set has variant properties, or if the names of its variants supply them.
    if (variantProperties(set).length || takeNamedProperties(set)) return;
    const names = variantsOf(set.id).map(({ name }) => name);
    const differ = new Set(names).size === names.length;
    // "Small" and "Large" serve as values themselves, while two variants called "Button" become
    // "Default" and "Variant2".
    addFirstProperty(set, differ ? names : names.map((_, k) => (k ? `Variant${k + 1}` : 'Default')));
  }

  function cloneVariant(source: DesignNode, set: DesignNode, hasNewValue: boolean): string | null {
    const { graph } = context;
    // giveOwnValue changes the first variant property, so there has to be one.
    if (hasNewValue && !variantProperties(set).length) return null;
    const clone = graph.cloneTree(source.id, set.id, { derivedLayout: null });
    if (!clone) return null;
    // Without a new value the clone keeps those of its source, and conflictsOf reports the two
    // until one changes. Setting the same values still forms the name anew.
    if (hasNewValue) giveOwnValue(clone, set);
    else setValues(clone, set, clone.componentPropertyValues);
    placeBelow([clone], set);
    setSelectedIds(new Set([clone.id]));
    return clone.id;
  }

  function giveOwnValue(variant: DesignNode, set: DesignNode): void {
    const [property] = variantProperties(set);
    const options = getVariantOptions(set.id, property.id);
    // With "Default" and "Variant2" among the options, the new value is "Variant3". Since no other
    // variant has it, the whole combination is unique, too, although just the first property
    // changes.
    let number = 2;
    while (options.includes(`Variant${number}`)) number++;
    setValues(variant, set, { ...variant.componentPropertyValues, [property.name]: `Variant${number}` });
    properties.reconcileOptions(set);
  }

  /** Clear of the other variants, for which the set grows. They lie beside each other as before. */
  function placeBelow(variants: readonly DesignNode[], set: DesignNode): void {
    const { graph } = context;
    // A set with a layout isn't positioned by hand here; its derived layout is dropped instead.
    if (set.layoutMode !== 'NONE') {
      graph.updateNode(set.id, { derivedLayout: null });
      return;
    }
    const others = variantsOf(set.id).filter((other) => !variants.includes(other));
    // Needs at least one variant that isn't being moved, or there is no lower edge to start from.
    // cloneVariant has the source in the set, and settleVariants passes only copies that cover
    // another.
    const top = Math.max(...others.map(({ y, height }) => y + height)) + margin;
    // One distance for the whole group keeps its arrangement. If the others end at 120, the group
    // starts at 140, so variants at 30 and 50 move by 110 to 140 and 160.
    const way = top - Math.min(...variants.map(({ y }) => y));
    for (const { id, y } of variants) graph.updateNode(id, { y: y + way });
    // Measured after the move. The set grows if needed but doesn't shrink: a variant at 140 with a
    // height of 40 needs a height of 200.
    const width = Math.max(set.width, ...variants.map((variant) => variant.x + variant.width + margin));
    const height = Math.max(set.height, ...variants.map((variant) => variant.y + variant.height + margin));
    resizeSet(graph, set, { width, height });
  }

  /** What the property declares, and what variants use besides. */
  function getVariantOptions(setId: string, propertyId: string): string[] {
    const property = context.graph.getNode(setId)?.componentPropertyDefinitions.find(({ id }) => id === propertyId);
    if (!property) return [];
    const used = variantsOf(setId).map(({ componentPropertyValues }) => componentPropertyValues[property.name]);
    // Declared options keep their order and come first, and duplicates and empty values in use are
    // dropped. Declared "S", "L" and used "L", "XL" give "S", "L", "XL".
    return [...new Set([...(property.variantOptions ?? []), ...used.filter((value) => value)])];
  }

  function conflictsOf(set: DesignNode, variants = variantsOf(set.id)) {
    const groups = new Map<string, { values: VariantValues; componentIds: string[] }>();
    for (const variant of variants) {
      const values = valuesOf(variant, set);
      // Serialized values serve as the key, which takes for granted that valuesOf lists the
      // properties in the same order for all variants of a set.
      const key = JSON.stringify(values);
      const group = groups.get(key) ?? { values, componentIds: [] };
      group.componentIds.push(variant.id);
      groups.set(key, group);
    }
    return [...groups.values()].filter(({ componentIds }) => componentIds.length > 1);
  }

  // giveOwnValue and the commands below use this constant, so none of them may run before this
  // line.
  const properties = createVariantProperties(context, { variantsOf, setValues, getVariantOptions, conflictsOf });

  return {
    ...properties,
    ...createVariantSwitching(context, { setAround, variantsOf, findVariantByValues }),
    wrapInSet,
    getVariantOptions,
    findVariantByValues,
    getDefaultVariantForComponentSet(setId: string): DesignNode | undefined {
      const set = context.graph.getNode(setId);
      return set && firstComponentChild(context.graph, set);
    },

    createComponentSetFromComponents(): void {
      const { graph, state } = context;
      const components = graph.getNodes(state.selectedIds);
      if (components.length < 2 || components.some(({ type }) => type !== 'COMPONENT')) return;
      recordStep('Create component set', () => {
        const set = graph.getNode(wrapInSet(components) ?? '');
        // If the names say nothing, the set stays without variant properties until
        // tellVariantsApart gives it one.
        if (set) takeNamedProperties(set, components);
      });
    },

    /** A variant more, with a value of its own. A lone component becomes a set first. */
    addVariant(id: string): string | null {
      const { graph } = context;
      const node = graph.getNode(id);
      if (node?.type !== 'COMPONENT' && node?.type !== 'COMPONENT_SET') return null;
      assertEditable(graph, id);
      return recordStep('Add variant', () => {
        const set = node.type === 'COMPONENT_SET' ? node : (setAround(node) ?? makeSetOf(node));
        // For a set the last variant is copied, for a component the component itself.
        const source = node === set ? variantsOf(set.id).at(-1) : node;
        if (!set || !source) return null;
        // Must come before the clone, which needs a property to get a new value for.
        tellVariantsApart(set);
        return cloneVariant(source, set, true);
      });
    },
    /** Has copies that lie in a set get values of their own, or instances couldn't choose them, and those that cover others together a place below. */
    settleVariants(ids: readonly string[]): void {
      const copies = context.graph.getNodes(ids);
      // Each set is settled once, however many copies lie in it. Copies outside a set are passed
      // over. No step is recorded here; that is left to the caller.
      for (const set of new Set(copies.flatMap((copy) => setAround(copy) ?? []))) {
        tellVariantsApart(set);
        const made = copies.filter(({ parentId }) => parentId === set.id);
        const others = variantsOf(set.id).filter((variant) => !made.includes(variant));
        const keyOf = (variant: DesignNode) => JSON.stringify(valuesOf(variant, set));
        // Grows with each copy, so copies are told apart from each other as well. Two copies of a
        // variant "Default" become "Variant2" and "Variant3".
        const taken = new Set(others.map(keyOf));
        for (const copy of made) {
          if (taken.has(keyOf(copy))) giveOwnValue(copy, set);
          // The key is computed again, since giveOwnValue may just have changed the values.
          taken.add(keyOf(copy));
        }
        // Copies that cover none of the earlier variants stay where they are.
        const covering = made.filter((copy) => others.some((other) => rectsOverlap(other, copy)));
        if (covering.length) placeBelow(covering, set);
      }
    },
    duplicateVariant(id: string): string | null {
      const variant = context.graph.getNode(id);
      const set = setAround(variant);
      if (!variant || !set) return null;
      assertEditable(context.graph, id);
      return recordStep('Add variant', () => cloneVariant(variant, set, false));
    },
    /** The last one stays. */
    removeVariant(id: string): boolean {
      const set = setAround(context.graph.getNode(id));
      // Refuses to delete the only variant, which would leave a set without components.
      if (!set || variantsOf(set.id).length < 2) return false;
      assertEditable(context.graph, id);
      recordStep('Remove variant', () => {
        context.graph.deleteNode(id);
        setSelectedIds(new Set([set.id]));
      });
      return true;
    },

    setVariantPropertyValue(id: string, propertyId: string, text: string): VariantOutcome {
      const { graph } = context;
      const variant = graph.getNode(id);
      const set = setAround(variant);
      const property = set && variantProperties(set).find((each) => each.id === propertyId);
      const value = text.trim();
      if (!variant || !set || !property || !value) return { kind: 'invalid' };
      assertEditable(graph, id);
      if (variant.componentPropertyValues[property.name] === value) return { kind: 'unchanged' };
      // Looks for the complete combination, so another variant may well share this one value.
      const other = findVariantByValues(set.id, { ...valuesOf(variant, set), [property.name]: value });
      if (other && other !== variant) return { kind: 'conflict', componentIds: [id, other.id] };
      recordStep(`Change ${property.name}`, () => {
        setValues(variant, set, { ...variant.componentPropertyValues, [property.name]: value });
        // The text may be a value the set doesn't know yet, which is declared here. The previous
        // value stays an option even if no variant has it any more.
        properties.reconcileOptions(set);
      });
      return { kind: 'changed' };
    },

    /**
     * The name of a variant says its values: "State=Pressed" gives it that value, and the property that name, and a lone word the value of the
     * only property. With "State=Pressed, Size=Large" the set gets a property more. Answers whether the text says all of them.
     */
    renameVariant(id: string, text: string): boolean {
      const { graph } = context;
      const variant = graph.getNode(id);
      const set = setAround(variant);
      if (!variant || !set) return false;
      const known = variantProperties(set);
      // Without variant properties any text is a valid name. One with "=" can also bring in
      // properties, if the names of all the variants allow it.
      if (!known.length) {
        assertEditable(graph, id);
        recordStep('Rename', () => {
          graph.updateNode(id, { name: text });
          if (text.includes('=')) takeNamedProperties(set);
        });
        return true;
      }
      const values =
        known.length === 1 && !text.includes('=') ? { [known[0].name]: text.trim() } : readVariantName(text, known);
      const newNames = Object.keys(values).filter((name) => !known.some((property) => property.name === name));
      const isTaken = set.componentPropertyDefinitions.some(({ name }) => newNames.includes(name));
      const isWhole = Object.entries(values).every(([name, value]) => name && value);
      // A text that names fewer values than there are properties is refused, as "State=On" is for
      // a set with State and Size. So are empty names or values, and new names that a property of
      // another type has.
      if (Object.keys(values).length < known.length || isTaken || !isWhole) return false;
      assertEditable(graph, id);
      // The property commands called inside record steps of their own within this one.
      recordStep('Rename', () => {
        // Properties that the text leaves out take the new names in order. For State and Size,
        // "Mode=On, Size=L" renames State to Mode. The check above guarantees enough new names.
        const renamed = known.filter(({ name }) => !(name in values));
        for (const [k, property] of renamed.entries())
          properties.renamePropertyDefinition(set.id, property.id, newNames[k]);
        // The others get the same value, until they are renamed, too.
        for (const name of newNames.slice(renamed.length))
          properties.addPropertyDefinition(set.id, name, 'VARIANT', values[name]);
        // A value that no other variant has is called otherwise from now on, also as the one that counts by itself.
        for (const { id: propertyId, name } of variantProperties(set)) {
          const value = variant.componentPropertyValues[name];
          const isShared = variantsOf(set.id).some(
            (each) => each !== variant && each.componentPropertyValues[name] === value,
          );
          // Renaming keeps the option's place and lets the default follow, where setting the value
          // alone would add another option. The answer doesn't matter: if the new value exists
          // already, the rename is refused and setValues below still writes it.
          if (!isShared) properties.renameVariantValue(set.id, propertyId, value, values[name]);
        }
        // Possible only after the renames and additions, since the values are looked up under the
        // new property names.
        const other = findVariantByValues(set.id, values);
        if (other && other !== variant) throw new Error('В наборе уже есть вариант с такими значениями.');
        setValues(variant, set, values);
        properties.reconcileOptions(set);
      });
      return true;
    },
  };
}

/** Pixels around the variants of a set. */
export const margin = 20;

/**
 * Channels run from 0 to 1, hence the division by 255. wrapInSet gives this to a new set as its
 * single stroke.
 */
const setBorder: Stroke = {
  type: 'SOLID',
  color: { r: 138 / 255, g: 56 / 255, b: 245 / 255, a: 1 },
  opacity: 1,
  visible: true,
  weight: 1,
  align: 'INSIDE',
  dashPattern: [10, 5],
};
