/** Something that a component lets each instance choose. */
export interface ComponentPropertyDefinition {
  readonly id: string;
  readonly name: string;
  readonly type: ComponentPropertyType;
  /** Where no instance assigns another; as in assignments, "true" or "false" for a boolean and a component's id for a swap. */
  readonly defaultValue: string;
  readonly preferredValues?: readonly string[];
  /** The values of a variant property. */
  readonly variantOptions?: readonly string[];
  readonly description?: string;
  readonly slotSettings?: SlotSettings;
}

export type ComponentPropertyType = 'BOOLEAN' | 'TEXT' | 'INSTANCE_SWAP' | 'VARIANT' | 'SLOT';

export interface SlotSettings {
  readonly allowPreferredValuesOnly: boolean;
  readonly displayEmptyByDefault: boolean;
  readonly stretchChildOnInsert: boolean;
  readonly minChildren?: number;
  readonly maxChildren?: number;
}

/** Ties what a node shows to a property of its component. */
export interface ComponentPropertyReference {
  readonly propertyId: string;
  readonly field: 'VISIBLE' | 'TEXT' | 'INSTANCE_SWAP' | 'SLOT_CONTENT';
}

/** What kind of property gives a layer such a field. */
export const typeOfPropertyField = {
  VISIBLE: 'BOOLEAN',
  TEXT: 'TEXT',
  INSTANCE_SWAP: 'INSTANCE_SWAP',
  SLOT_CONTENT: 'SLOT',
} as const satisfies Record<ComponentPropertyReference['field'], ComponentPropertyType>;
