/** A record or list with what `map` makes of each of its fields or items; the very same one where all stay as they are. */
export function mapParts<Value extends object>(value: Value, map: (part: unknown) => unknown): Value {
  let copy: Value | undefined;
  for (const [name, part] of Object.entries(value)) {
    const own = map(part);
    if (own === part) continue;
    copy ??= (Array.isArray(value) ? [...value] : { ...value }) as Value; // of the same kind
    Reflect.set(copy, name, own);
  }
  return copy ?? value;
}
