/** A picture as a record names it. */
interface NamedImage {
  hash: string | Uint8Array;
}

/** Finds all pictures that a record names, however deep. Where `passes` says so, nothing is looked for within a value. */
export function visitImages(
  value: unknown,
  found: (image: NamedImage) => void,
  passes: (value: object) => boolean = () => false,
): void {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value) || passes(value)) return;
  for (const [name, field] of Object.entries(value)) {
    if (name === 'derivedTextData') continue; // thousands of letters, and no picture
    if (imageFields.has(name) && isImage(field)) found(field);
    visitImages(field, found, passes);
  }
}

const imageFields: ReadonlySet<string> = new Set(['image', 'imageThumbnail', 'animatedImage']);

function isImage(value: unknown): value is NamedImage {
  return typeof value === 'object' && value !== null && 'hash' in value && Boolean(value.hash);
}
