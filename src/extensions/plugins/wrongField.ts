import { isRecord } from '#basics';

/** What each field of a record has to be. All are needed, and there can be no others. */
export type FieldRules = Readonly<Record<string, (value: unknown) => boolean>>;

/** A field that isn't as the rules want it, or that `known` doesn't have; an empty name where there is no record. */
export function wrongField(record: unknown, rules: FieldRules, known: object = rules): string | undefined {
  if (!isRecord(record)) return '';
  const foreign = Object.keys(record).find((field) => !Object.hasOwn(known, field));
  return foreign ?? Object.keys(rules).find((field) => !rules[field](record[field]));
}
