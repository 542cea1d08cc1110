import type { z } from 'zod';
import { type FieldSet, fieldSchemas } from '#animation/document';
import { isIdentifier } from '#basics';
import { rejectCollaborationInput } from './refusals';

export type PlainRecord = Readonly<Record<string, unknown>>;

/** A record as JSON brings it: no array, no date, no instance of a class. */
export function isPlainRecord(value: unknown): value is PlainRecord {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || prototype === Object.prototype;
}

/** Names that would reach an object's own machinery instead of a field. */
export const forbiddenKeyNames: ReadonlySet<string> = new Set(['__proto__', 'prototype', 'constructor']);

/** What names a layer, a key, a composition, an operation. */
export function isCollaborationId(value: unknown): value is string {
  return isIdentifier(value) && !forbiddenKeyNames.has(value);
}

/** Refuses a record that has other fields than these, or lacks one. */
export function checkFieldSet(record: PlainRecord, { required, optional }: FieldSet): void {
  for (const field of Object.keys(record))
    if (!required.includes(field) && !optional.includes(field)) rejectCollaborationInput('неизвестное поле документа');
  for (const field of required)
    if (!Object.hasOwn(record, field)) rejectCollaborationInput('отсутствует обязательное поле');
}

/** What came to a kind of record later, and has no check of its own here, must be as in files. */
export function checkLaterFields(record: PlainRecord, kind: keyof typeof fieldSchemas, first: readonly string[]): void {
  const schemas: Readonly<Record<string, z.ZodType>> = fieldSchemas[kind];
  for (const [field, value] of Object.entries(record)) {
    const schema = schemas[field];
    if (first.includes(field) || (schema && passed.get(value as object) === schema)) continue;
    if (!schema?.safeParse(value).success) rejectCollaborationInput('значение поля');
    if (typeof value === 'object' && value) passed.set(value, schema);
  }
}

/** Values never change in place, so each has to pass only once. */
const passed = new WeakMap<object, z.ZodType>();
