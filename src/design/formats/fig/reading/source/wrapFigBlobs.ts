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
  let wrapped = value;
  for (const name of Object.keys(value)) {
    const field: unknown = Reflect.get(value, name);
    const own = typeof field === 'number' ? wrapNumber(name, field, blobs) : wrap(field, blobs);
    if (own === field) continue;
    if (wrapped === value) wrapped = Array.isArray(value) ? [...value] : { ...value };
    if (name === 'dataBlob' && 'hash' in value) Reflect.deleteProperty(wrapped, name);
    else Reflect.set(wrapped, name, own);
  }
  return wrapped;
}

function wrapNumber(name: string, value: number, blobs: readonly Uint8Array[]): number | WrappedBlob {
  const blob = blobFields.has(name) ? blobs[value] : undefined;
  return blob ? { __quireFieldFigmaBlob: blob } : value;
}

const blobFields: ReadonlySet<string> = new Set(['commandsBlob', 'vectorNetworkBlob', 'dataBlob']);
