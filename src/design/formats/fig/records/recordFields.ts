/** The named fields, as far as the record itself has them. */
export function pickFields<T extends object, Name extends keyof T>(record: T, names: readonly Name[]): Pick<T, Name> {
  const present = names.filter((name) => Object.hasOwn(record, name));
  return Object.fromEntries(present.map((name) => [name, record[name]])) as Pick<T, Name>; // fromEntries forgets the names
}

/** Without an upper bound, `low` is one. */
export function clampValue(value: number, low: number, high?: number | null): number {
  return Math.min(typeof high === 'number' ? Math.max(value, low) : value, high ?? low);
}

/** Without the fields that have no value. */
export function definedFields<T extends object>(record: { readonly [Field in keyof T]: T[Field] | undefined }): T {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as T; // fromEntries forgets the names
}
