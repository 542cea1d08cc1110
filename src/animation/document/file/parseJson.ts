import { isRecord } from '#basics';

/**
 * Reads JSON that may come from anywhere. Fields named "__proto__" are dropped, since copying them can change what a record is.
 * Text nested so deeply that writing it again might fail is refused.
 */
export function parseJson(text: string): unknown {
  const value: unknown = JSON.parse(text);
  cleanParts(value, 0);
  return value;
}

/** More than the deepest artwork needs. */
const deepestNesting = 200;

function cleanParts(value: unknown, depth: number): void {
  if (depth > deepestNesting) throw new SyntaxError('The text is nested too deeply.');
  if (Array.isArray(value)) for (const part of value) cleanParts(part, depth + 1);
  else if (isRecord(value))
    for (const field in value)
      if (field === '__proto__') delete value[field];
      else cleanParts(value[field], depth + 1);
}
