/** An object, but no array. */
export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Whether the record has no other fields than these. */
export function hasOnlyFields(record: Record<string, unknown>, fields: ReadonlySet<string>): boolean {
  return Object.keys(record).every((field) => fields.has(field));
}

/** A number from `min` to `max`, both included. */
export function isNumberWithin(value: unknown, min: number, max: number): value is number {
  return typeof value === 'number' && value >= min && value <= max && Number.isFinite(value);
}

/** A whole number from `min` to `max`, both included. */
export function isIntegerWithin(value: unknown, min: number, max: number): value is number {
  return isNumberWithin(value, min, max) && Number.isInteger(value);
}

/** 1 to 100 letters, digits, "_" and "-". */
export function isIdentifier(value: unknown): value is string {
  return typeof value === 'string' && /^[\w-]{1,100}$/.test(value);
}
