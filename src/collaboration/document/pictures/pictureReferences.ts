import { largestPicture } from '#animation/document';

/** Types of pictures that may lie within a project, as data URLs. */
export const pictureTypes = ['image/png', 'image/jpeg', 'image/webp'] as const;

export const pictureLimits = {
  /** Bytes of one picture, of one part on its way, and of all pictures of one document. */
  picture: largestPicture,
  chunk: 196_608,
  document: 16_777_216,
} as const;

export function isInlineImage(text: string): boolean {
  return /^data:image\/(?:png|jpeg|webp);base64,/.test(text);
}

const referencePrefix = 'vux-resource:';

/** What stands for a picture that the server has. */
export const mediaReference = (hash: string) => referencePrefix + hash;

/** The SHA-256 in a reference to a shared picture, if that is what the text is. */
export function mediaHashOf(text: string): string | undefined {
  const hash = text.startsWith(referencePrefix) ? text.slice(referencePrefix.length) : '';
  return isMediaHash(hash) ? hash : undefined;
}

/** The hashes of all references in a document's JSON text, and perhaps of some that only look like one. */
export function mediaReferencesIn(json: string): string[] {
  return Array.from(json.matchAll(quotedReferences), ([, hash]) => hash);
}

const quotedReferences = new RegExp(`"${referencePrefix}([\\da-f]{64})"`, 'g');

export function isMediaHash(text: unknown): text is string {
  return typeof text === 'string' && /^[\da-f]{64}$/.test(text);
}

/** Letters of a reference in JSON. */
export const referenceLength = mediaReference('0'.repeat(64)).length + 2;

/** Whether what stands in a document under this key is a picture or a reference to one. */
export function isPicture(key: string, value: unknown): value is string {
  return (
    pictureKeys.has(key) && typeof value === 'string' && (isInlineImage(value) || mediaHashOf(value) !== undefined)
  );
}

const pictureKeys: ReadonlySet<string> = new Set(['source', 'href', 'xlink:href']);
