/*
 * Checks a value against a zod schema without throwing, and turns the issues of a failed check
 * into text for people to read.
 */
import type { z } from 'zod';

export type ParsedSchema<Output> =
  | { readonly typed: true; readonly success: true; readonly output: Output; readonly issues: readonly SchemaIssue[] }
  | {
      readonly typed: false;
      readonly success: false;
      readonly output: unknown;
      readonly issues: readonly SchemaIssue[];
    };

export interface SchemaIssue {
  readonly message: string;
  readonly path?: readonly PropertyKey[];
}

export function safeParseSchema<Output>(schema: z.ZodType<Output>, value: unknown): ParsedSchema<Output> {
  const parsed = schema.safeParse(value);
  if (parsed.success) return { typed: true, success: true, output: parsed.data, issues: [] };
  // `output` is the value as it came in, so it stays unknown to the type checker.
  return { typed: false, success: false, output: value, issues: parsed.error.issues };
}

/** What is wrong and where, line by line. */
export function formatSchemaIssues(issues: readonly SchemaIssue[]): string {
  // An issue with the value as a whole has an empty path and gets no second line. `String` is
  // needed because joining a symbol would throw.
  return issues
    .flatMap(({ message, path = [] }) => [
      `× ${message}`,
      ...(path.length ? [`  → at ${path.map(String).join('.')}`] : []),
    ])
    .join('\n');
}
