import { isDeepEqual } from '#basics';
import { isPlainRecord } from '#collaboration/document';

/**
 * The same record, in which equal pictures are one object. The device then keeps each of them once, though it shows in the project as the server has it,
 * in the user's, in layers that were duplicated, and in the steps that lead back.
 */
export function withPicturesOnce<Kept extends object>(kept: Kept): Kept {
  const pictures = new Map<string, object>();
  const known = new Map<object, object>();

  function once(value: unknown): unknown {
    if (typeof value !== 'object' || value === null) return value;
    const found = known.get(value) ?? (Array.isArray(value) ? withParts(value, value.map(once)) : recordOf(value));
    known.set(value, found);
    return found;
  }

  function recordOf(value: object): object {
    if (!isPlainRecord(value)) return value;
    const { source } = value;
    if (typeof source === 'string') {
      const first = pictures.get(source) ?? value;
      pictures.set(source, first);
      return isDeepEqual(first, value) ? first : value;
    }
    // Of a layer, only the image can be large, and looking through all keys would take long.
    const names = 'tracks' in value ? ['image'] : Object.keys(value);
    const parts = names.map((name) => value[name]);
    const shared = parts.map(once);
    if (shared.every((part, k) => part === parts[k])) return value;
    return { ...value, ...Object.fromEntries(names.map((name, k) => [name, shared[k]])) };
  }

  return once(kept) as Kept; // only equal objects took each other's place
}

function withParts(list: readonly unknown[], parts: readonly unknown[]): readonly unknown[] {
  return parts.every((part, k) => part === list[k]) ? list : parts;
}
