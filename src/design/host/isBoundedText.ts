/** A text of at most `most` characters in which something is to be read, without control characters but tabs and line breaks. */
export function isBoundedText(value: unknown, most: number): value is string {
  return typeof value === 'string' && value.length <= most && value.trim() !== '' && plainText.test(value);
}

/** No control characters but tabs and line breaks. */
export const plainText = /^[\t\n\r -~\x80-\uFFFF]*$/;
