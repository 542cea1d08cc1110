import { isRecord } from '#basics';

/** The same part of a document, with all keys in it so many frames later. */
export function delayKeys<Value>(value: Value, frames: number): Value {
  return delayed(value, frames) as Value; // the same form, with other times
}

function delayed(value: unknown, frames: number): unknown {
  if (Array.isArray(value)) return value.map((each) => delayed(each, frames));
  if (!isRecord(value)) return value;
  if (value.a === 1 && Array.isArray(value.k))
    return { ...value, k: value.k.map((key) => ({ ...key, t: key.t + frames })) };
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, delayed(each, frames)]));
}
