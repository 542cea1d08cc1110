import { mapParts } from '../../records/mapParts';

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
  // Most values have no blobs, and nothing is made for these.
  if (Array.isArray(value)) {
    let items: unknown[] | undefined;
    for (let k = 0; k < value.length; k++) {
      const own = wrap(value[k], blobs);
      if (own === value[k]) continue;
      items ??= [...value];
      items[k] = own;
    }
    return items ?? value;
  }
  const fields = value as Readonly<Record<string, unknown>>; // a plain record of the file
  let wrapped: Record<string, unknown> | undefined;
  for (const name in fields) {
    const field = fields[name];
    const own = typeof field === 'number' ? wrapNumber(name, field, blobs) : wrap(field, blobs);
    if (own === field) continue;
    wrapped ??= { ...fields };
    if (name === 'dataBlob' && 'hash' in fields) delete wrapped[name];
    else wrapped[name] = own;
  }
  return wrapped ?? value;
}

function wrapNumber(name: string, value: number, blobs: readonly Uint8Array[]): number | WrappedBlob {
  const blob = blobFields.has(name) ? blobs[value] : undefined;
  return blob ? { __quireFieldFigmaBlob: blob } : value;
}

const blobFields: ReadonlySet<string> = new Set(['commandsBlob', 'vectorNetworkBlob', 'dataBlob']);

/**
 * The value as a record has it, and its bytes among `blobs`. What has none is given back as it is. With `numbers`, bytes that many values share
 * come in once.
 */
export function unwrapFigBlobs<Value>(value: Value, blobs: Uint8Array[], numbers?: Map<Uint8Array, number>): Value {
  return unwrap(value, blobs, numbers) as Value; // the same but for the numbers of blobs
}

function unwrap(value: unknown, blobs: Uint8Array[], numbers?: Map<Uint8Array, number>): unknown {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  if (!('__quireFieldFigmaBlob' in value)) return mapParts(value, (part) => unwrap(part, blobs, numbers));
  const bytes = (value as WrappedBlob).__quireFieldFigmaBlob;
  const number = numbers?.get(bytes) ?? blobs.push(bytes) - 1;
  numbers?.set(bytes, number);
  return number;
}
