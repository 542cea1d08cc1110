/*
 * Turns a component property's definition, and the texts that stand for its values, into the
 * records that fig files hold. A text first becomes a typed property value, and the variable form
 * is derived from that one, so the two can't disagree. Slots go another way: their value is a
 * reference to a frame, in the same form for a definition as for what an instance puts in.
 */
import type { ComponentPropertyDefinition, ComponentPropertyType } from '#design/scene';
import { NULL_FIG_GUID } from '../../identifiers/figGuid';
import { definedFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { absentNodeGuid, nodeGuidForWrite } from '../identity/nodeGuids';

/** What a property's text stands for. A component that isn't there is written as that text. */
export function componentPropValue(
  context: FigWriteContext,
  type: ComponentPropertyType,
  text: string,
): Fig.ComponentPropValue {
  // Only the exact text 'true' counts as true: 'True', '1' and an empty text all give false.
  if (type === 'BOOLEAN') return { boolValue: text === 'true' };
  // Where neither call yields a guid, a swap goes on as text, and its variable form is then STRING
  // instead of SYMBOL_ID.
  const guidValue = type === 'INSTANCE_SWAP' ? (nodeGuidForWrite(context, text) ?? absentNodeGuid(text)) : undefined;
  return guidValue ? { guidValue } : { textValue: { characters: text } };
}

/** The same as a variable's value, which is what newer programs read. */
export function componentPropVariableData({
  boolValue,
  guidValue,
  textValue,
}: Fig.ComponentPropValue): Fig.VariableData {
  // Compared with undefined because false is a value too: tested for truth, { boolValue: false }
  // would end up below as an empty STRING.
  if (boolValue !== undefined) return { value: { boolValue }, dataType: 'BOOLEAN', resolvedDataType: 'BOOLEAN' };
  if (guidValue)
    return { value: { symbolIdValue: { guid: guidValue } }, dataType: 'SYMBOL_ID', resolvedDataType: 'SYMBOL_ID' };
  return { value: { textValue: textValue?.characters ?? '' }, dataType: 'STRING', resolvedDataType: 'STRING' };
}

export function slotContentData(guid: Fig.GUID): Fig.VariableData {
  return {
    value: { slotContentIdValue: { guid } },
    dataType: 'SLOT_CONTENT_ID',
    resolvedDataType: 'SLOT_CONTENT_ID',
  };
}

const propertyTypes: Readonly<Record<ComponentPropertyType, Fig.ComponentPropType>> = {
  BOOLEAN: 'BOOL',
  TEXT: 'TEXT',
  INSTANCE_SWAP: 'INSTANCE_SWAP',
  VARIANT: 'VARIANT',
  SLOT: 'SLOT',
};

export function propertyDefinitionToFig(
  context: FigWriteContext,
  id: Fig.GUID,
  definition: ComponentPropertyDefinition,
): Fig.ComponentPropDef {
  const { name, type, defaultValue, description } = definition;
  const preferredValues = preferredValuesOf(context, definition);
  const initialValue = componentPropValue(context, type, defaultValue);
  return {
    id,
    name,
    type: propertyTypes[type],
    ...(preferredValues && { preferredValues }),
    ...(type === 'SLOT'
      ? slotDefinitionFields(definition)
      : { initialValue, varValue: componentPropVariableData(initialValue) }),
    ...(description && { description }),
  };
}

/** Components go by the key that libraries know them by. */
function preferredValuesOf(
  { graph }: FigWriteContext,
  { type, preferredValues = [], variantOptions = [] }: ComponentPropertyDefinition,
): Fig.ComponentPropPreferredValues | undefined {
  // Without options this is undefined, and the definition then leaves the field out instead of
  // holding an empty list.
  if (type === 'VARIANT') return variantOptions.length ? { stringValues: [...variantOptions] } : undefined;
  if ((type !== 'INSTANCE_SWAP' && type !== 'SLOT') || !preferredValues.length) return undefined;
  return {
    instanceSwapValues: preferredValues.map((id) => {
      // An id without a node in the graph has neither key and is written as it stands.
      const { componentKey, sourceLibraryKey } = graph.getNode(id) ?? {};
      return { type: 'COMPONENT', key: componentKey ?? sourceLibraryKey ?? id };
    }),
  };
}

function slotDefinitionFields({ slotSettings }: ComponentPropertyDefinition): Fig.ComponentPropDef {
  // The definition points to no frame; an instance's assignment names the real one.
  const varValue = slotContentData(NULL_FIG_GUID);
  if (!slotSettings) return { varValue };
  const { displayEmptyByDefault: displayByDefault, ...settings } = slotSettings;
  return { varValue, slotPropConfig: definedFields<Fig.SlotPropConfig>({ ...settings, displayByDefault }) };
}
