import { isPlainRecord } from '#collaboration/document';

/** Gives what stands in place of a picture or its reference. It may take its time. */
export type MediaTransform = (text: string) => string | Promise<string>;

/**
 * A copy of the document in which every picture, inline or as a reference, is what `transform` gives for it. They are met one after another.
 * What holds none stays the very same object.
 */
export async function rewriteMediaReferences<Document>(
  document: Document,
  transform: MediaTransform,
): Promise<Document> {
  let values = 0;

  async function rewritten(value: unknown, depth: number): Promise<unknown> {
    values++;
    if (values > mostValues || depth > deepest) throw new Error('Shared media document exceeds traversal limits');
    if (Array.isArray(value)) return rewrittenList(value, depth);
    return isPlainRecord(value) ? rewrittenRecord(value, depth) : value;
  }

  async function rewrittenList(list: readonly unknown[], depth: number): Promise<readonly unknown[]> {
    let copy: unknown[] | undefined;
    for (const [k, each] of list.entries()) {
      const changed = isContainer(each) ? await rewritten(each, depth + 1) : countLeaf(each, depth + 1);
      if (changed !== each) {
        copy ??= [...list];
        copy[k] = changed;
      }
    }
    return copy ?? list;
  }

  async function rewrittenRecord(record: Readonly<Record<string, unknown>>, depth: number): Promise<unknown> {
    let copy: Record<string, unknown> | undefined;
    for (const [key, each] of Object.entries(record)) {
      if (unsafeKeys.has(key)) throw new Error('Unsafe media document key');
      const changed = isContainer(each) ? await rewritten(each, depth + 1) : await rewrittenText(key, each, depth + 1);
      if (changed !== each) {
        copy ??= { ...record };
        copy[key] = changed;
      }
    }
    return copy ?? record;
  }

  function rewrittenText(key: string, value: unknown, depth: number): unknown {
    countLeaf(value, depth);
    const isPicture = mediaKeys.has(key) && typeof value === 'string' && (isInlineImage(value) || mediaHashOf(value));
    return isPicture ? transform(value) : value;
  }

  function countLeaf(value: unknown, depth: number): unknown {
    values++;
    if (values > mostValues || depth > deepest) throw new Error('Shared media document exceeds traversal limits');
    return value;
  }

  return (await rewritten(document, 0)) as Document; // only texts became other texts
}

/** As many as one shared project may have, or one could be made that never opens again. */
const mostValues = 1_000_000;
const deepest = 64;
const mediaKeys: ReadonlySet<string> = new Set(['source', 'href', 'xlink:href']);
const unsafeKeys: ReadonlySet<string> = new Set(['__proto__', 'prototype', 'constructor']);

const isContainer = (value: unknown) => typeof value === 'object' && value !== null;

export function isInlineImage(text: string): boolean {
  return /^data:image\/(?:png|jpeg|webp);base64,/.test(text);
}

const referencePrefix = 'vux-resource:';

export const mediaReference = (hash: string) => referencePrefix + hash;

/** The SHA-256 in a reference to a shared picture, if that is what the text is. */
export function mediaHashOf(text: string): string | undefined {
  const hash = text.startsWith(referencePrefix) ? text.slice(referencePrefix.length) : '';
  return isMediaHash(hash) ? hash : undefined;
}

export function isMediaHash(text: unknown): text is string {
  return typeof text === 'string' && /^[\da-f]{64}$/.test(text);
}
