import { type FigGuid, referenceToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

/** What a component's property says, in whichever way the file has it. */
export interface PropertyValue {
  readonly isVisible?: boolean;
  readonly characters?: string;
  readonly componentId?: FigGuid;
  /** The frame whose children a slot shows; null for what its component has there. */
  readonly slotContentId?: string | null;
}

/** Nothing for values that no layer can follow. */
export function readPropertyValue(
  value: Fig.ComponentPropValue | Fig.VariableAnyValue | undefined,
): PropertyValue | undefined {
  if (!value) return undefined;
  const { boolValue, textValue }: Fig.ComponentPropValue | Fig.VariableAnyValue = value;
  const text = textValue ?? ('textDataValue' in value ? value.textDataValue : undefined);
  const componentId = 'guidValue' in value ? value.guidValue : 'symbolIdValue' in value && value.symbolIdValue?.guid;
  const slotContent = 'slotContentIdValue' in value ? value.slotContentIdValue?.guid : undefined;
  const read: PropertyValue = {
    ...(boolValue !== undefined && { isVisible: boolValue }),
    ...(text !== undefined && { characters: typeof text === 'string' ? text : (text.characters ?? '') }),
    ...(componentId && referenceToString(componentId) && { componentId }),
    ...(slotContent && { slotContentId: referenceToString(slotContent) ?? null }),
  };
  return Object.keys(read).length ? read : undefined;
}

/** Newer files say it as a variable would. */
export function readAssignedValue({ value, varValue }: Fig.ComponentPropAssignment): PropertyValue | undefined {
  return readPropertyValue(value) ?? readPropertyValue(varValue?.value);
}

export function propertyValueToString({ isVisible, characters, componentId }: PropertyValue = {}): string {
  if (isVisible !== undefined) return String(isVisible);
  return characters ?? referenceToString(componentId) ?? '';
}
