import { isRecord } from '#basics';

/** The document without what changes nothing in the picture: names, keys that never change a value, and each key's copy of the next one's value. */
export function compactLottie(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(compactLottie);
  if (!isRecord(value)) return value;
  const rest = Object.entries(value).filter(([name]) => !unusedFields.has(name));
  const compacted = Object.fromEntries(rest.map(([name, each]) => [name, compactLottie(each)]));
  const { a, k } = compacted;
  return a === 1 && Array.isArray(k) && k.length && k.every(isFullKey) ? compactKeys(compacted, k) : compacted;
}

const unusedFields = new Set(['nm', 'mn', 'meta', 'markers', 'author', 'description']);

interface FullKey {
  s: unknown[];
  e?: unknown;
}

/** Some programs write a last key without a value of its own. */
function isFullKey(key: unknown): key is FullKey {
  return isRecord(key) && Array.isArray(key.s);
}

function compactKeys(property: Record<string, unknown>, keys: FullKey[]): unknown {
  const starts = keys.map(({ s }) => JSON.stringify(s));
  const endsWith = ({ e }: FullKey, text: string | undefined) => e === undefined || JSON.stringify(e) === text;
  if (keys.every((key, index) => starts[index] === starts[0] && endsWith(key, starts[0])))
    return { a: 0, k: keys[0].s.length > 1 ? keys[0].s : keys[0].s[0] };
  // Players take the end of a way from the next key, but only where no key of the property says it itself.
  if (!keys.every((key, index) => endsWith(key, starts[index + 1]))) return property;
  return { ...property, k: keys.map(({ e, ...key }) => key) };
}
