import type { StyleField } from './FieldRow';
import { fieldRows } from './nodeFields';

/** The field that names the shared style of which a value comes. */
export function styleFieldOf(field: string): StyleField | undefined {
  return styles.get(field);
}

/** The fields that take their values from the shared style which this one names; none for other fields. */
export function fieldsOfStyle(styleField: string): readonly string[] {
  return [...styles.keys()].filter((field) => styles.get(field) === styleField);
}

const styles = new Map<string, StyleField>();
for (const [field, { style }] of fieldRows) if (style) styles.set(field, style);

/** The fields that name a shared style. */
export const styleFields: readonly StyleField[] = [...new Set(styles.values())];
