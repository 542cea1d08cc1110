/*
 * Turns the component property data of a record into what the scene keeps: the choices on offer,
 * the node fields that follow them, what an instance chose and what a variant stands for. The
 * readers don't call each other's results; they meet through ids, which `guidToString` gives for
 * definitions, references and assignments alike. Entries without an id are dropped instead of
 * refused.
 */
import type {
  ComponentPropertyDefinition,
  ComponentPropertyReference,
  ComponentPropertyType,
  DesignNode,
  SlotSettings,
} from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { propertyValueToString, readAssignedValue, readPropertyValue } from './propertyValues';
import { parseVariantName } from './variantNames';

/**
 * VARIANT is left out because it is the fallback for whatever this table doesn't list.
 */
const propertyTypes: { readonly [Type in Fig.ComponentPropType]?: ComponentPropertyType } = {
  BOOL: 'BOOLEAN',
  TEXT: 'TEXT',
  INSTANCE_SWAP: 'INSTANCE_SWAP',
  SLOT: 'SLOT',
};

/** What a component or a set lets its instances choose. */
export function convertComponentPropertyDefinitions(record: Fig.NodeChange): readonly ComponentPropertyDefinition[] {
  const { type, componentPropDefs = [], isStateGroup } = record;
  // An instance gives no definitions, even if its record carries some.
  if (type === 'INSTANCE') return [];
  const definitions = componentPropDefs.flatMap(readDefinition);
  const saysVariants = definitions.some((definition) => definition.type === 'VARIANT');
  // Definitions made from the value orders are added only if no real one is a variant, or a set
  // would list its variant properties twice.
  return isStateGroup && !saysVariants ? [...variantDefinitionsOf(record), ...definitions] : definitions;
}

function readDefinition(definition: Fig.ComponentPropDef): ComponentPropertyDefinition[] {
  const { id, name, initialValue, preferredValues, description, slotPropConfig } = definition;
  if (!id || !name) return [];
  // A definition without a type looks up VARIANT, finds no entry and so ends as VARIANT, as does a
  // type the table lacks.
  const type = propertyTypes[definition.type ?? 'VARIANT'] ?? 'VARIANT';
  const components = preferredValues?.instanceSwapValues ?? [];
  return [
    {
      id: guidToString(id),
      name,
      type,
      defaultValue: propertyValueToString(readPropertyValue(initialValue)),
      ...(type === 'VARIANT' && { variantOptions: preferredValues?.stringValues ?? [] }),
      ...((type === 'INSTANCE_SWAP' || type === 'SLOT') && {
        preferredValues: components.flatMap(({ key }) => (key ? [key] : [])),
      }),
      ...(description && { description }),
      ...(type === 'SLOT' && slotPropConfig && { slotSettings: readSlotSettings(slotPropConfig) }),
    },
  ];
}

/**
 * The two limits are left out when undefined, so a minimum of 0 is kept and differs from having no
 * minimum.
 */
function readSlotSettings(settings: Fig.SlotPropConfig): SlotSettings {
  const { minChildren, maxChildren } = settings;
  return {
    allowPreferredValuesOnly: settings.allowPreferredValuesOnly ?? false,
    displayEmptyByDefault: settings.displayByDefault ?? false,
    stretchChildOnInsert: settings.stretchChildOnInsert ?? false,
    ...(minChildren !== undefined && { minChildren }),
    ...(maxChildren !== undefined && { maxChildren }),
  };
}

/** Older sets only list what their variants are called, also beside other properties. */
function variantDefinitionsOf({ guid, stateGroupPropertyValueOrders = [] }: Fig.NodeChange) {
  // These properties have no id of their own, so one is made from the set's id and the property's
  // name, which keeps "Size" of two sets apart. The first value is the default: S, M, L gives S.
  return stateGroupPropertyValueOrders.map(({ property = '', values = [] }) => ({
    id: `prop:${guid ? guidToString(guid) : ''}/${property}`,
    name: property,
    type: 'VARIANT' as const,
    defaultValue: values[0] ?? '',
    variantOptions: values,
  }));
}

const referenceFields: { readonly [Field in Fig.ComponentPropNodeField]?: ComponentPropertyReference['field'] } = {
  VISIBLE: 'VISIBLE',
  TEXT_DATA: 'TEXT',
  OVERRIDDEN_SYMBOL_ID: 'INSTANCE_SWAP',
  SLOT_CONTENT_ID: 'SLOT_CONTENT',
};

export function convertComponentPropertyReferences({
  componentPropRefs = [],
}: Fig.NodeChange): readonly ComponentPropertyReference[] {
  return componentPropRefs.flatMap(({ defID, componentPropNodeField, isDeleted }) => {
    const field = componentPropNodeField && referenceFields[componentPropNodeField];
    // A reference counts only if it isn't deleted and its field is in the table above; others
    // vanish without an error.
    return defID && field && !isDeleted ? [{ propertyId: guidToString(defID), field }] : [];
  });
}

/** What an instance chose, by property. */
export function convertComponentPropertyAssignments({
  componentPropAssignments = [],
}: Fig.NodeChange): Readonly<Record<string, string>> {
  const chosen = new Map<string, string>();
  for (const assignment of componentPropAssignments) {
    if (!assignment.defID) continue;
    const id = guidToString(assignment.defID);
    const value = readAssignedValue(assignment);
    // Assignments apply in order, so a later one for the same property wins. A `slotContentId` of
    // exactly null takes an earlier choice back; a missing value isn't null and is stored as text.
    if (value?.slotContentId === null) chosen.delete(id);
    else chosen.set(id, propertyValueToString(value));
  }
  return Object.fromEntries(chosen);
}

/** What a variant stands for, by the names of its properties. */
export function readComponentPropertyValues(record: Fig.NodeChange): DesignNode['componentPropertyValues'] {
  const { variantPropSpecs = [], componentPropDefs = [], name = '' } = record;
  // Most variants leave the definitions to their set.
  if (!variantPropSpecs.length || !componentPropDefs.length) return parseVariantName(name);
  // Without a definition, or without a name in it, the id itself serves as the property's name, so
  // the value isn't lost.
  const names = new Map(componentPropDefs.flatMap((each) => (each.id ? [[guidToString(each.id), each.name]] : [])));
  return Object.fromEntries(
    variantPropSpecs.flatMap(({ propDefId, value = '' }) => {
      const id = propDefId && guidToString(propDefId);
      return id ? [[names.get(id) ?? id, value]] : [];
    }),
  );
}
