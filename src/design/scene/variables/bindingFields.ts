import { fieldsWith } from '../fields/nodeFields';

/** The number fields that can follow a number variable. */
export const SCALAR_BINDING_FIELDS = fieldsWith('variable', 'FLOAT');

export type ScalarBindingField = (typeof SCALAR_BINDING_FIELDS)[number];

export const STRING_BINDING_FIELDS = fieldsWith('variable', 'STRING');

export const BOOLEAN_BINDING_FIELDS = fieldsWith('variable', 'BOOLEAN');

/** The fields of a text's characters that can follow a number variable. */
export const TEXT_RUN_BINDING_FIELDS = ['fontSize', 'fontWeight', 'letterSpacing', 'lineHeight'] as const;

/** The bindings of a text that count for its characters too, where they have none of their own. */
export const TEXT_STYLE_PROPERTIES = [
  'fontFamily',
  'fontSize',
  'fontStyle',
  'fontWeight',
  'letterSpacing',
  'lineHeight',
  'paragraphSpacing',
  'paragraphIndent',
] as const;

/** The paint that takes its colour from the variable of such a field; nothing for other fields. */
export function paintOfBinding(field: string): { list: 'fills' | 'strokes'; index: number } | undefined {
  const [, list, index] = /^(fills|strokes)\/(\d+)\/color$/.exec(field) ?? [];
  return list === 'fills' || list === 'strokes' ? { list, index: Number(index) } : undefined;
}

/** Whether a variable's number is multiplied by a scale on its way into the field. */
export function isScaledBindingField(field: string): field is ScalarBindingField {
  return scalarFields.has(field);
}

const scalarFields: ReadonlySet<string> = new Set(SCALAR_BINDING_FIELDS);
