/** Stands in kept values for the number of a blob, which the next file counts anew. */
export interface WrappedBlob {
  readonly __quireFieldFigmaBlob: Uint8Array;
}

/**
 * A raw value that outlasts its document: blobs instead of their numbers. The bytes of a picture are left out, for the design has them among
 * its pictures. A value without blobs is given back as it is.
 */
export function wrapFigBlobs<Value>(value: Value, blobs: readonly Uint8Array[]): Value {
  return wrap(value, blobs) as Value; // the same but for blobs, whose numbers no type tells apart
}

function wrap(value: unknown, blobs: readonly Uint8Array[]): unknown {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  if (Array.isArray(value)) {
    const items = value.map((item) => wrap(item, blobs));
    return items.some((item, k) => item !== value[k]) ? items : value;
  }
  const entries = Object.entries(value);
  const wrapped = entries.flatMap(([name, field]): [string, unknown][] => {
    const blob = typeof field === 'number' && blobFields.has(name) ? blobs[field] : undefined;
    if (!blob) return [[name, wrap(field, blobs)]];
    return name === 'dataBlob' && 'hash' in value
      ? []
      : [[name, { __quireFieldFigmaBlob: blob } satisfies WrappedBlob]];
  });
  const isSame = wrapped.length === entries.length && wrapped.every(([, field], k) => field === entries[k][1]);
  return isSame ? value : Object.fromEntries(wrapped);
}

const blobFields: ReadonlySet<string> = new Set(['commandsBlob', 'vectorNetworkBlob', 'dataBlob']);
